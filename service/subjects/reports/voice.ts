const RATE = 11_025;
const STEPS = 256;
const SYLLABLE = 0.19;

/** Formants of each vowel in Hz, for a child's voice. */
const vowels: Record<string, readonly number[]> = {
  a: [950, 1550, 3100],
  e: [560, 2350, 3200],
  i: [360, 2900, 3700],
  o: [560, 1000, 3000],
  u: [390, 850, 2900],
};

/**
 * Creates a sound file of a child's babble: one syllable for each vowel of the text, and a pause for each punctuation
 * mark. `voice` selects the pitch.
 */
export function babble(text: string, voice: number): File {
  const plain = text.toLowerCase().normalize('NFD');
  const sounds = plain.match(/[aeiou]|[,:.!?]/g) ?? [];
  const pitch = 250 + (voice % 7) * 14;
  const waves = Object.fromEntries(Object.keys(vowels).map((vowel) => [vowel, waveOf(vowel, pitch)]));
  const lengths = sounds.map((sound) => Math.round(RATE * (sound in vowels ? SYLLABLE : 0.35)));
  const samples = new Int16Array(lengths.reduce((sum, length) => sum + length, 0));

  let [start, phase, inSentence] = [0, 0, 0];
  sounds.forEach((sound, index) => {
    const length = lengths[index];
    inSentence = sound in vowels ? inSentence + 1 : 0;
    // The pitch varies from syllable to syllable, and falls towards the end of a sentence.
    const tone = pitch * (1.15 - 0.02 * Math.min(inSentence, 12) + 0.07 * Math.sin(index * 2.4));
    for (let step = 0; sound in vowels && step < length; step += 1) {
      const part = step / length;
      phase = (phase + ((tone * (1 + 0.06 * Math.sin(Math.PI * part))) / RATE) * STEPS) % STEPS;
      const loudness = Math.min(1, part * 7) * Math.min(1, (1 - part) * 3.5);
      samples[start + step] = 12_000 * loudness * waves[sound][Math.floor(phase)];
    }
    start += length;
  });
  return new File([headerFor(samples.byteLength), samples], 'voce.wav', { type: 'audio/wav' });
}

/** Returns one period of the sound wave. Overtones close to the formants of the vowel are the loudest. */
function waveOf(vowel: string, pitch: number): Float32Array {
  const overtones = Array.from({ length: Math.floor(RATE / 2 / (pitch * 1.3)) }, (_, index) => {
    const tone = (index + 1) * pitch;
    const strength = vowels[vowel].reduce(
      (sum, own, rank) => sum + 1 / (1 + rank) / (1 + ((tone - own) / 130) ** 2),
      0.04,
    );
    return { turns: index + 1, strength };
  });
  const wave = Float32Array.from({ length: STEPS }, (_, step) =>
    overtones.reduce(
      (sum, { turns, strength }) => sum + strength * Math.sin((2 * Math.PI * turns * step) / STEPS),
      0,
    ),
  );
  const peak = Math.max(...wave.map(Math.abs));
  return wave.map((value) => value / peak);
}

/** Returns a WAV header for mono sound with 16 bits per sample. */
function headerFor(size: number): Uint8Array<ArrayBuffer> {
  const header = new DataView(new ArrayBuffer(44));
  const write = (at: number, word: string) =>
    [...word].forEach((sign, index) => header.setUint8(at + index, sign.charCodeAt(0)));
  write(0, 'RIFF');
  header.setUint32(4, 36 + size, true);
  write(8, 'WAVEfmt ');
  header.setUint32(16, 16, true);
  header.setUint16(20, 1, true);
  header.setUint16(22, 1, true);
  header.setUint32(24, RATE, true);
  header.setUint32(28, RATE * 2, true);
  header.setUint16(32, 2, true);
  header.setUint16(34, 16, true);
  write(36, 'data');
  header.setUint32(40, size, true);
  return new Uint8Array(header.buffer);
}

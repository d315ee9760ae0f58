/*
 * Keeps WebSocket connections with clients and sends them events by channel.
 * `acceptLiveConnections` passes matching upgrades of the HTTP server on to `sockets`, whose
 * connection handler enters each socket in `subscribers` with a set of channels. `answer` changes
 * that set as the client subscribes and unsubscribes, and `sendLive` and `sendLiveOnce` read it to
 * choose the receivers.
 */
import type { EventEmitter } from 'node:events';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';

import { WebSocket, WebSocketServer } from 'ws';

import { loosely } from './requests/loosely';
import { parseJson } from './requests/parse-json';
import { isLoose } from './requests/switches';

/** Path of the WebSocket that the client's library opens: `/live/app/<key>`. */
const ADDRESS = /^\/live\/app\/[^/?]+(\?|$)/;
const ACTIVITY_TIMEOUT_SECONDS = 120;

interface Frame {
  event?: string;
  data?: { channel?: string };
}

const sockets = new WebSocketServer({ noServer: true });
/**
 * A Map keeps the order of insertion, so the newest connection is last. `sendLiveOnce` relies on
 * that; the time of subscribing doesn't count.
 */
const subscribers = new Map<WebSocket, Set<string>>();

sockets.on('connection', (socket) => {
  const channels = new Set<string>();
  subscribers.set(socket, channels);
  socket.on('close', () => subscribers.delete(socket));
  // An `error` event without a listener would end the whole service.
  socket.on('error', () => socket.terminate());
  // `Object` turns `null` into an empty object. Without it, a frame with the JSON text `null`
  // would make the destructuring in `answer` throw.
  socket.on('message', (text) => answer(socket, channels, Object(parseJson(String(text)))));
  send(socket, 'pusher:connection_established', {
    socket_id: `${subscribers.size}.${Date.now()}`,
    activity_timeout: ACTIVITY_TIMEOUT_SECONDS,
  });
});

export function acceptLiveConnections(server: EventEmitter): void {
  server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    if (ADDRESS.test(request.url ?? '')) {
      // With `noServer`, the library leaves it to the caller to emit `connection`. Otherwise the
      // handler above would never run.
      sockets.handleUpgrade(request, socket, head, (live) => sockets.emit('connection', live));
    } else {
      // Once there is a listener for `upgrade`, Node leaves the socket to it, so a socket for
      // another path would stay open.
      socket.destroy();
    }
  });
}

/** Sends an event to all subscribers of a channel. */
export function sendLive(channel: string, event: object): void {
  for (const [socket, channels] of subscribers) {
    if (channels.has(channel)) {
      send(socket, 'app_event', isLoose() ? Object(loosely(event)) : event, channel);
    }
  }
}

/** Sends an event to the newest subscriber of a channel only. */
export function sendLiveOnce(channel: string, event: object): void {
  const latest = [...subscribers].findLast(([, channels]) => channels.has(channel));
  if (latest) {
    send(latest[0], 'app_event', event, channel);
  }
}

export function breakLiveConnections(): void {
  for (const socket of subscribers.keys()) {
    // Cuts the connection without a closing handshake. The `close` listener then removes the
    // entry.
    socket.terminate();
  }
}

function answer(socket: WebSocket, channels: Set<string>, { event, data }: Frame): void {
  const channel = data?.channel ?? '';
  if (event === 'pusher:ping') {
    send(socket, 'pusher:pong', {});
  } else if (event === 'pusher:subscribe') {
    channels.add(channel);
    send(socket, 'pusher_internal:subscription_succeeded', {}, channel);
  } else if (event === 'pusher:unsubscribe') {
    channels.delete(channel);
  }
}

/** The protocol expects `data` as JSON text inside the JSON frame. */
function send(socket: WebSocket, event: string, data: object, channel?: string): void {
  socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));
}

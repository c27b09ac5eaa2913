#pragma once

/**
 * The device tells of the jobs as they stand now: while the player was away, allies may have helped, and
 * another device may have begun, ended or cancelled one.
 */
void planQueueNotices();

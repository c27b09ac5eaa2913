#pragma once

#include <string>

class ValueDict;

/** Keeps a picture of the screen, for the loading scene to show while the new log-in runs. */
void takeSwitchSnapshot();
/** The "serverInfo" of a reply, or null when that and "uid" don't say where to log in, and as whom. */
const ValueDict* serverIn(const ValueDict* params);
/** Saves the server ("ip", "zone", "port") and the player's uid there, and begins a new log-in. */
void switchToServer(const ValueDict* server, const std::string& uid);

#pragma once

/** Whether the test has taken the server's part since the last log-in, so that the game knows more than the
 * server. */
inline bool hasPlayedServer = false;

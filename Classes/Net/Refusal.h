#pragma once

class ValueDict;

/** For a controller that is handed a reply's "params": whether they hold an error, which the player sees. */
bool showsRefusal(const ValueDict* params);
/** Whether a reply's "params" hold an error, which the player sees in a toast. */
bool hintsRefusal(const ValueDict* params);

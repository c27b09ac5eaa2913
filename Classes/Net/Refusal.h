#pragma once

class ValueDict;

/** For a controller that is handed a reply's "params": whether they hold an error, which the player sees. */
bool showsRefusal(const ValueDict* params);
/** The same with a toast in place of the dialog. */
bool hintsRefusal(const ValueDict* params);

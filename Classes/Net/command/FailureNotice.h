#pragma once

class ObjectCallback;

/**
 * For `setFailCallback`, in commands that views do not send themselves: posts the notice, without an object,
 * when the command is refused or lost. Whoever waits for its success frees itself then.
 */
ObjectCallback* postWhenFailed(const char* notice);

#pragma once

class ObjectCallback;

/**
 * For `setFailCallback`, in commands that views do not send themselves: posts the notice when the command is
 * refused or lost, with what the command told (see `isLostAnswer`). Whoever waits for its success ends that.
 */
ObjectCallback* postWhenFailed(const char* notice);

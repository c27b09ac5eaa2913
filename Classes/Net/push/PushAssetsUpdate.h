#pragma once

class ValueDict;

/** The push "push.assets.update": the points won in fights between servers. */
class PushAssetsUpdate
{
public:
    static void handleResponse(ValueDict* message);
};

#pragma once

class ValueDict;

/** The push "push.world.firework". */
class ItemUsePush
{
public:
    /** A notice with the parameters: fireworks over a city. */
    static constexpr const char* showFirework = "showFirework";

    static void handleResponse(ValueDict* message);
};

#pragma once

class ValueDict;

/** The push "push.item.add". */
class ItemAddPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.item.del". */
class ItemDelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.firework". */
class ItemUsePush
{
public:
    /** A notice with the parameters: fireworks over a city. */
    static constexpr const char* showFirework = "showFirework";

    static void handleResponse(ValueDict* message);
};

/** The push "push.businessman.refresh". */
class MerchantePush
{
public:
    static void handleResponse(ValueDict* message);
};

#pragma once

#include <string_view>

/** The small picture of a resource by its type, a `WorldResourceType` or 5 for gold; "" for any other. */
constexpr const char* resourcePicture(int type)
{
    constexpr const char* pictures[] = {"ui_wood.png", "ui_stone.png", "ui_iron.png",
                                        "ui_food.png", "ui_steel.png", "ui_gold.png"};
    return type >= 0 && type < 6 ? pictures[type] : "";
}

/** The small picture of a resource by its name, "WOOD", "STONE", "IRON" and "FOOD", as the server calls what
 * dragons carry. */
constexpr const char* resourcePicture(std::string_view name)
{
    constexpr std::string_view names[] = {"WOOD", "STONE", "IRON", "FOOD"};
    for (int type = 0; type < 4; ++type)
    {
        if (names[type] == name)
            return resourcePicture(type);
    }
    return "";
}

/*
 * Keeps buttons and their actions in two lists of equal length, where place 1 is entry 0; adding
 * and forgetting must change both together.
 */
#include "scene/world/TileButtons.h"

#include "engine/control/Button.h"

// Defined here because the header only declares `Button`, while destroying the list needs the full
// type.
TileButtons::TileButtons() = default;
TileButtons::~TileButtons() = default;

Button* TileButtons::getButton(unsigned place) const
{
    return hasPlace(place) ? m_buttons[place - 1].getObject() : nullptr;
}

TileButtonState TileButtons::getButtonState(unsigned place) const
{
    return hasPlace(place) ? m_buttonStates[place - 1] : TileButtonNone;
}

unsigned TileButtons::placeOf(const RefObject* button) const
{
    for (unsigned place = 1; hasPlace(place); ++place)
    {
        if (getButton(place) == button)
            return place;
    }
    return 0;
}

void TileButtons::addButton(Button* button)
{
    m_buttons.emplace_back(button);
    m_buttonStates.push_back(TileButtonNone);
}

void TileButtons::forgetButtons()
{
    m_buttons.clear();
    m_buttonStates.clear();
}

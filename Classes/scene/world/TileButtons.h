#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/control/ControlEvent.h"
#include "scene/world/TileButtonState.h"

#include <vector>

class Button;

/** The buttons of a ring or a panel, counted from 1. Another number or a foreign button has nothing. */
class TileButtons
{
public:
    TileButtons();
    ~TileButtons();

    Button* getButton(unsigned place) const;
    TileButtonState getButtonState(unsigned place) const;
    /** Of the sender of a press. */
    TileButtonState getButtonState(const RefObject* button) const { return getButtonState(placeOf(button)); }

protected:
    bool hasPlace(unsigned place) const { return place >= 1 && place <= m_buttons.size(); }
    /** 0 when it is none of them. */
    unsigned placeOf(const RefObject* button) const;
    void addButton(Button* button);
    void forgetButtons();

    std::vector<CCSafeObject<Button>> m_buttons;
    std::vector<TileButtonState> m_buttonStates;
};

#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class Button;
class Sprite;

/** A tick box. Each setting of it, also to the same, is posted with the box as the object. */
class CheckBox : public Node
{
public:
    static constexpr const char* selectMessage = "checkBoxSelect";
    static constexpr const char* unselectMessage = "checkBoxUnselect";

    static CheckBox* create(bool selected, const std::string& backgroundFrame);
    CheckBox(bool selected, const std::string& backgroundFrame);
    bool init() override;

    void setSelect(bool selected);
    bool isSelected() const { return m_selected; }
    /** Off: taps still take the tick away, but set none. */
    void setCanSelect(bool canSelect) { m_canSelect = canSelect; }
    void setBtnTouchPriority(int priority);

private:
    void onClick(RefObject* sender, unsigned event);

    bool m_selected;
    bool m_canSelect = true;
    std::string m_backgroundFrame;
    CCSafeObject<Button> m_button;
    CCSafeObject<Sprite> m_tick;
};

/*
 * Declares a list cell that owns its layout and takes its own touches. It keeps the table row of
 * its language, from which both the name shown and the key of the saved switch come.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <vector>

class Sprite;
class SystemLabel;

/** Whether the chat translates what others write in a language. */
class LanguageTranslationCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** The table's rows that have a switch. */
    static std::vector<ValueDict*> getLanguages();

    static LanguageTranslationCell* create(ValueDict* item);
    void setData(ValueDict* item);
    /* Flips the saved state and redraws; ccTouchEnded calls it for a tap. */
    void touchEvent();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* item);
    std::string getKey() const;
    void show(bool translates);

    /* Read again at each tap for the key, so it has to be set before the switch is shown. */
    CCSafeObject<ValueDict> m_info;
    Bound<SystemLabel> m_nameText;
    Bound<Sprite> m_touchBtnOpenBg;
    Bound<Sprite> m_touchBtnCloseBg;
    Bound<Sprite> m_touchBtn;
};

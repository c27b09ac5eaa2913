#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class NineSprite;
class Sprite;
class SystemLabel;

/** A picture with its name, which a tap chooses from a grid: a language, a country. */
class PictureChoiceCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    ~PictureChoiceCell() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    PictureChoiceCell();
    bool load(const char* layout, int touchPriority);
    void show(const std::string& picture, const std::string& name);
    /** The frame round what is chosen now; the place to tap stays without it. */
    void setChosen(bool isChosen);
    virtual void onTap() = 0;

private:
    Bound<SystemLabel> m_name;
    Bound<Node> m_picNode;
    Bound<NineSprite> m_iconBG;
};

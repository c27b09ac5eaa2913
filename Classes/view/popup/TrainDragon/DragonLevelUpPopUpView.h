/*
 * Declares the level-up popup and the animated node it shows for a new shape. The popup works out
 * both pictures from the dragon's data, while the effect knows nothing of dragons and just gets
 * two picture names. Its owner must remove it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/TrainDragonInfo.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class Sprite;

/** A dragon in training has reached a level: what it gains, and how it turns into its next shape. */
class DragonLevelUpPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DragonLevelUpPopUpView* create();
    /* Call it once after create; until then the labels hold what the layout gave them. */
    void setDate(TrainDragonInfo info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    /* Run by the timer that setDate starts along with an effect. */
    void removeLevelupEff(float delay);

    /* The labels come in pairs: the value at the new level, and what was added since the level
       before. */
    Bound<CCLabelQJ> m_hpLabel;
    Bound<CCLabelQJ> m_hpAddLabel;
    Bound<CCLabelQJ> m_atkLabel;
    Bound<CCLabelQJ> m_atkAddLabel;
    Bound<CCLabelQJ> m_defLabel;
    Bound<CCLabelQJ> m_defAddLabel;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_shapeLabel;
    Bound<Button> m_confirmBtn;
    Bound<Node> m_spriteNode;
};

/** A dragon's picture turns into another one. */
class DragonLevelUpEffect : public CCAniNode, public LayoutOwner
{
public:
    /** Names without ".png". */
    static DragonLevelUpEffect* create(const std::string& oldPicture, const std::string& newPicture);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using CCAniNode::init;
    bool init(const std::string& oldPicture, const std::string& newPicture);

    Bound<Sprite> m_dragon1Spr;
    Bound<Sprite> m_dragon2Spr;
};

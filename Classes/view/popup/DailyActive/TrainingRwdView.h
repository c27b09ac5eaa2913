#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** What the kills of the trial have earned; its button ends the trial. */
class TrainingRwdView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** Null unless attacks or a chest can still be had. */
    static TrainingRwdView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void addRows(int kills);
    void addParticle();
    void playGiftAnim(float seconds);
    void onOkClick(RefObject* sender, unsigned event);

    Bound<Node> m_mainNode;
    Bound<Node> m_listNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_congratureNode;
    Bound<Node> m_particleNode1;
    Bound<Node> m_particleNode2;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_congratuTTF;
    Bound<Button> m_okBtn;
    Bound<CCLabelQJ> m_rwdInfoLabel;
};

/** One kind of reward, with a piece for each kill of its tier. */
class TrainingRwdCell : public Node, public LayoutOwner
{
public:
    /** The tier counts from 1 to 3. */
    static TrainingRwdCell* create(int tier, int kills);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int tier, int kills);

    Bound<CCLabelQJ> m_infoLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_iconNode;
};

/*
 * Declares the window of the card game, with one table for showing and shuffling and one for
 * turning. The buttons and the cells' notices lead into private handlers, and timelines call the
 * ...Com and ...Complete methods when they end. Which table counts is decided by m_isPreview
 * together with the shared game state in the controller.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/Lottery/LotteryCards.h"
#include "view/popup/PopupBaseView.h"

class Button;

/**
 * The nine cards that the wheel's chest deals. First they lie open; then they are shuffled, and the player
 * turns them one by one.
 */
class LotteryAct2View : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static LotteryAct2View* create();
    bool init() override;

    HudModes hudModes() const override { return {.opened = HudModes::eventPanel}; }
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    enum Faces
    {
        // Shows the prizes, except on cards that have none; those keep their backs.
        faceUp,
        faceDown
    };

    void stretchToScreen();
    void initAniNode(Faces faces);
    void initListNode();
    void initDiamondTTF();
    // Shows m_aniList when open and m_listNode otherwise, so one of the two is always hidden.
    void showTable(bool isOpen);

    // The notices of the cards
    void notifyCallBack(RefObject* text);
    void onDataRenewed(RefObject* object);
    void displayDesNode(RefObject* place);
    void guideBack(RefObject* place);
    void doListAniAct(RefObject* prize);
    void playParticle(RefObject* place);

    // The place is a tag in m_aniList or m_listNode, depending on `fromPreview`; a negative one
    // hides the bubble.
    void setDesNode(int place, bool fromPreview);
    // Adds the particles of the shuffle, while removeParticle2 does clear those of a burst.
    void removeParticle(float seconds);
    void removeParticle2(float seconds);
    void playAnimation();
    void animationComplete();
    void openAniCom();
    void closeAniCom();
    void yesDialogBack();
    // Hides the parts of both guides, so a new hint starts from nothing.
    void hideGuide();
    void setButtonsEnabled(bool enabled);

    void onQuitSuperModeClick(RefObject* sender, unsigned event);
    void onAskClick(RefObject* sender, unsigned event);
    void onPlayClick(RefObject* sender, unsigned event);
    void onViewClick(RefObject* sender, unsigned event);

    Bound<Node> m_listNode; // the cards to turn
    Bound<Node> m_aniList;  // the open cards, and those that are shuffled
    Bound<Node> m_superNode;
    Bound<Node> m_midNode;
    // Holds the particles of the shuffle until animationComplete.
    Bound<Node> m_particleNode;
    // Moved to a card for each burst.
    Bound<Node> m_particleNode2;
    // The icons of a prize fly here; they are cleared when the next one starts.
    Bound<Node> m_listAniNode;
    Bound<CCLabelQJ> m_infoTTF;
    Bound<CCLabelQJ> m_infoTTF1;
    Bound<Button> m_askBtn;
    Bound<Button> m_quitBtn;
    Bound<Button> m_playBtn;
    Bound<Button> m_viewBtn;
    Bound<Sprite> m_bg0;
    Bound<Sprite> m_bg1;
    CardBubble m_bubble;

    Bound<Node> m_guideNode0;
    Bound<CCLabelQJ> m_guideTTF0;
    Bound<NineSprite> m_guideBg;
    Bound<Sprite> m_guideSp0;
    Bound<Sprite> m_guideSp1;
    Bound<Node> m_guideNode2; // explains what multiplies
    Bound<Node> m_insideGuide;
    Bound<CCLabelQJ> m_guideTTF;
    Bound<Sprite> m_guideArrow;
    // True until the shuffle starts. It decides what the play button does and whether a touch
    // describes an open card.
    bool m_isPreview = false;
};

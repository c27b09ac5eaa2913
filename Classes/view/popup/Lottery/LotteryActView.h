#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class LayerColor;
class LotteryRotateView;
class ParticleBatchNode;
class ParticleSystem;
class Sprite;
class ValueDict;

/** The lucky wheel's window: it pays for a spin with chips, asks the server for the prize, and presents it.
 */
class LotteryActView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The flag fades the window in. */
    static LotteryActView* create(bool fadesIn);
    ~LotteryActView() override;

    /** Whether the next spin can be paid; else the window offers chips and waits for the free one. */
    bool isChipEnough();

    HudModes hudModes() const override { return {.opened = HudModes::eventPanel}; }
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    using PopupBaseView::init;
    bool init(bool fadesIn);
    void stretchToScreen();
    void initRewardMap();
    void openComplete();
    void closeComplete();

    LotteryRotateView* wheel() const;
    void updateAccount(RefObject* unused);
    void onGameTick(float seconds);
    void onBuyBtnClick(RefObject* sender, unsigned event);
    void buyChipBack(RefObject* unused);
    void onDataRenewed(RefObject* object);

    void rotateListener(RefObject* event);
    void beginSpin(const ValueDict* event);
    void playAnimation(const std::string& useGold);
    void commandCallBack(RefObject* result);
    void readPrize(const ValueDict* rewards);
    void endSpin(bool hasPrize);
    void endEffects();

    void showPopParticle();
    void addPopParticleToBatch(ParticleSystem* particle);
    void removePopParticle(float seconds);
    void doRewardAct();
    void rewardAniBack(float seconds);
    std::string getIcon() const;

    Bound<Node> m_listNode;
    Bound<Node> m_superNode;
    Bound<Node> m_popNode;
    Bound<Node> m_aniGuide;
    Bound<Node> m_aniNode; // holds the wheel
    Bound<Node> m_particleNode;
    Bound<Node> m_lightNode;
    Bound<Node> m_buyNode;
    Bound<Node> m_fireNode;
    Bound<CCLabelQJ> m_chipTTF2;
    Bound<CCLabelQJ> m_infoTTF1;
    Bound<CCLabelQJ> m_infoTTF2;
    Bound<CCLabelQJ> m_infoTTF3;
    Bound<CCLabelQJ> m_superTTF;
    Bound<CCLabelQJ> m_goldTTF;
    Bound<CCLabelQJ> m_goldNum;
    Bound<CCLabelQJ> m_timeTTF;
    Bound<Sprite> m_superBg;
    Bound<Sprite> m_superIcon;
    Bound<Sprite> m_bg0;
    Bound<Sprite> m_bg1;
    Bound<Sprite> m_arrowSp;
    Bound<Button> m_buyBtn;
    Bound<LayerColor> m_colorLayer; // dims the wheel that can't be turned

    WaitSign m_wait;                 // for a spin that began before the window was opened
    CCSafeObject<ValueDict> m_reply; // until its prize is announced
    int m_rewardId = 0;
    std::string m_rewardType; // or the item's id
    int m_rewardValue = 0;
    bool m_isItem = false;
    CCSafeObject<Node> m_prizeLayer; // the prize and its sparkle
    std::vector<CCSafeObject<ParticleBatchNode>> m_batches;
};

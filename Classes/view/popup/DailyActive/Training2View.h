#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>
#include <string>
#include <tuple>
#include <vector>

class Button;
class CCClipNode;
class CCLabelQJ;
class NineSprite;
class Sprite;
class ValueDict;

/**
 * The trial's board: the player links neighbouring cells of one kind, and the chain strikes the monster. The
 * server keeps the game; the board shows what `ActivityController` knows of it.
 */
class Training2View : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr const char* refreshTrial = "msg.trial.refresh"; // the chest's window has closed

    static Training2View* create();

    bool isLegalNeighbor(int a, int b) const;
    bool isHasTouched(int id) const;
    bool isIdsValid() const;
    /** The first pair that can be linked, or nothing. */
    std::vector<int> getTwoLegalNeighbor() const;
    int getOneAtkHarm() const;
    int getTotalAtkHarm() const;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void placeParts();
    void createBloodBar();

    /** The cells, the monster, the one whose chest waits, the blood and the attacks. */
    using Board = std::tuple<std::vector<int>, std::string, std::string, int, int>;
    static Board boardNow();
    void refreshInterface();
    void refreshCells();
    void refreshBtnState();
    void refreshMonster();
    void showRewardBox();
    void showMonster();
    void refreshBlood();
    void setBloodLabel(int blood);
    void resetBloodLabel();
    void noteActivity();
    void offerAttacks();

    // The chain
    void addOneFixedWire();
    void removeFixedWireToIdx(int id);
    void removeAllFixedWire();
    void forgetChain();
    void onGetMsgCellTouchBegan(RefObject* id);
    void onGetMsgCellTouchMoved(RefObject* where);
    void onGetMsgCellTouchEnded(RefObject* /*id*/) {}
    void onGetMsgCellBoom(RefObject* position);

    // The hand that shows a link to who hesitates
    void onEnterFrame(float seconds);
    void playHandAction();
    void hideHandAction();

    void onClickAtkBtn(RefObject* sender, unsigned event);
    void onClickBufBtn(RefObject* sender, unsigned event);
    void onGetMsgGetAtkData(RefObject* harm);
    void onGetMsgTrialBuySuc(RefObject* object);
    void onGetMsgTrialRwdSuc(RefObject* object);
    void onGetMsgTrialRefresh(RefObject* object);
    void onDataRenewed(RefObject* object);

    // The strike, in "Training2Attack.cpp"
    void showAtkParByType(int kind, bool finalKill);
    void makeOnceEffectSpr(RefObject* params);
    void sendAtkCmd(RefObject* params);
    void onAtkFailed(RefObject* result);
    void showReduceBloodProcess(float duration);
    void reduceBloodByStep(RefObject* params);
    void cutDownBloodLabel(RefObject* params);
    void showReduceBlood(float seconds);

    Bound<NineSprite> m_buildBG;
    Bound<NineSprite> m_leftBg1, m_leftBg2, m_rightBg1, m_rightBg2;
    Bound<Sprite> m_proBar;
    Bound<Sprite> m_monsterBg;
    Bound<Sprite> m_goldSpr;
    Bound<CCLabelQJ> m_bloodLabel;
    Bound<CCLabelQJ> m_leftCntLabel;
    Bound<CCLabelQJ> m_killedMonCntLabel;
    Bound<CCLabelQJ> m_leftLabel;
    Bound<CCLabelQJ> m_rightLabel;
    Bound<CCLabelQJ> m_rightNumLabel;
    Bound<CCLabelQJ> m_cancelBufLabel;
    Bound<Button> m_atkBtn;
    Bound<Button> m_bufBtn;
    Bound<Node> m_bottomNode;
    Bound<Node> m_btnNode;
    Bound<Node> m_bNode; // of the wires
    Bound<Node> m_tNode; // of the cells
    Bound<Node> m_parNode;
    Bound<Node> m_monsterNode;
    Bound<Node> m_mainNode;
    Bound<Node> m_midNode1;
    Bound<Node> m_midNode2;
    Bound<Node> m_handNode;

    Board m_shown;
    int m_extra = 0; // by how much the window is higher than the layout
    std::vector<int> m_ids;
    std::vector<NineSprite*> m_fixedWires; // wire k joins the cells k and k + 1 of the chain
    std::map<int, Point> m_idPosMap;       // column and row, the top one is 0
    CCSafeObject<Node> m_fixedWireNode;
    CCSafeObject<CCAniNode> m_atkParNode;
    CCSafeObject<CCClipNode> m_bloodClip; // shows the blood that is left,
    CCSafeObject<CCClipNode> m_harmClip;  // and behind it what the chain would take
    CCSafeObject<Sprite> m_handSpr;
    bool m_isTouching = false;
    bool m_isLining = false;
    bool m_isUseBuf = false;
    bool m_isAtking = false;
    int m_lastTouchTime = 0;
};

/*
 * Declares the entry screen of the dragon battle. It keeps no battle state of its own, just the
 * nodes bound from the layout, and redraws them from ActivityController on entering and after each
 * reply.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class Sprite;
class ValueDict;

/** The door to the alliances' dragon battle: how it stands, and what can be done now. */
class DragonBattleJoinView : public PopupBaseView, public LayoutOwner
{
public:
    static DragonBattleJoinView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init() override;
    void stretch();
    void getData(ValueDict* params);
    /* Sends the request for the battle's state. It has the form of a notice handler, so init() can
       both call it directly with null and register it. */
    void ask(RefObject* object);
    /* Sets the buttons and then calls showTimes(), so calling this one is enough for a full
       redraw. */
    void showBtn();
    void showTimes();
    void onClickJoin(RefObject* sender, unsigned event);
    void onManageClick(RefObject* sender, unsigned event);
    void onWarRankClick(RefObject* sender, unsigned event);
    void onClickHelp(RefObject* sender, unsigned event);
    void onClickInfo(RefObject* sender, unsigned event);

    Bound<Button> m_joinBtn;
    Bound<Button> m_infoBtn;
    Bound<Button> m_historyBtn;
    Bound<Button> m_helpBtn;
    Bound<Button> m_manageBtn;
    Bound<CCLabelQJ> m_battleTile;
    Bound<CCLabelQJ> m_battleDesc;
    Bound<CCLabelQJ> m_startTime;
    Bound<CCLabelQJ> m_endTime;
    Bound<Node> m_viewBg;
    Bound<Node> m_bottomNode;
    Bound<Node> m_moveNode;
    Bound<Node> m_iconNode;
    Bound<Sprite> m_fixbg;
    Bound<Sprite> m_dragonBg;
    /* Holds the closing time as a whole, and is hidden when applications are closed. */
    Bound<Node> m_endNode;
};

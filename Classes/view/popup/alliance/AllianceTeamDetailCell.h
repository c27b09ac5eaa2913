#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;
class YuanJunInfo;

/**
 * A row of a rally or a march: one who takes part, a free place or the target. A tap opens the list of his
 * soldiers; on a free place it joins the rally.
 */
class AllianceTeamDetailCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceTeamDetailCell* create(YuanJunInfo* info, bool isLeader, int battleType,
                                          const std::string& teamId);
    void setData(YuanJunInfo* info, bool isLeader, int battleType, const std::string& teamId);

    /** The leader may do that with any other member of his rally. */
    static bool canSendHome(const YuanJunInfo& info, bool isLeader, int battleType);
    /** From 0 to 1. */
    static double shareLeft(double left, double total);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(YuanJunInfo* info, bool isLeader, int battleType, const std::string& teamId);
    void showSoldiers(float height);
    void addSendHomeButton(float height);
    void showPicture();
    void showMarch();
    void updateTime(float seconds);

    void join();
    void attendRally();
    void onSpeedClick(RefObject* sender, unsigned event);
    void onGoHomeClick(RefObject* /*sender*/, unsigned /*event*/) {}
    void onQianfanClick(RefObject* sender, unsigned event);

    CCSafeObject<YuanJunInfo> m_info;
    CCSafeObject<YuanJunInfo> m_wanted; // the place that the player joins, while the list may go on
    bool m_isLeader = false;
    int m_battleType = 0;
    std::string m_teamId;

    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_armyNum;
    Bound<CCLabelQJ> m_statusTxt;
    Bound<NineSprite> m_renderBg;
    Bound<Node> m_icon;
    Bound<Button> m_speedBtn;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<Node> m_unUseNode;
    Bound<Node> m_moveNode;
    Bound<Node> m_arrow;
    Bound<Node> m_clickArea;
    Bound<Node> m_funNode;
    Bound<Button> m_goHomeBtn;
    Bound<Button> m_daJieBtn;
    Bound<NineSprite> m_progress;
    Bound<CCLabelQJ> m_proTxt;
    Bound<Node> m_soldierNode;
    Bound<Node> m_buttonNode;
    Bound<NineSprite> m_lineBg;
    Bound<Node> m_scienceNode;
    Bound<CCLabelQJ> m_scienceTxt;
};

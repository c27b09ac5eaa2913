/*
 * Declares the popup that lists members by donation and the cell that draws one of its rows. The
 * view keeps the open tab, a copy of that tab's list and the time at which the list runs out; tab
 * buttons, notices and the timer all work on this state through updateInfo and askAgain. The cell
 * keeps its member, because a later tap needs to know whose row it was.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <vector>

class AllianceDonateInfo;
class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class CommandBase;
class ListView;
class ZVHeadImgNode;

/** The members by what they have donated: today, ever, and this week. */
class AllianceDonateRankView : public PopupBaseView, public LayoutOwner
{
public:
    /** It always opens with today. */
    static AllianceDonateRankView* create(int unused);
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    enum Tab
    {
        today = 0,
        allTime = 1,
        week = 2
    };

    void ask(CommandBase* command);
    void getAllRankData();
    void getTodayRankData();
    void getWeekRandData();
    // Takes a Tab value and does nothing when that tab is already open.
    void openTab(int tab);
    void onClickTodayBtn(RefObject* /*sender*/, unsigned /*event*/) { openTab(today); }
    void onClickHistoryBtn(RefObject* /*sender*/, unsigned /*event*/) { openTab(allTime); }
    void onClickWeekBtn(RefObject* /*sender*/, unsigned /*event*/) { openTab(week); }
    void updateInfo();
    void refreashData(RefObject* /*object*/) { updateInfo(); }
    void askAgain();
    /** A member has left. */
    void refreshDataByUid(RefObject* uid);
    void onTimer(float seconds);
    static std::string getTimeStr(int seconds);

    Bound<Button> m_todayBtn;
    Bound<Button> m_historyBtn;
    Bound<Button> m_weekBtn;
    Bound<Node> m_infoList;
    Bound<Node> m_buildBG;
    Bound<Node> m_timeNode;
    Bound<CCLabelQJ> m_timeTitleText;
    Bound<CCLabelQJ> m_timeLeftText;
    std::array<Bound<CCLabelQJ>, 3> m_textTitles;

    // Starts in step with the request for today's list that init sends.
    int m_type = today;
    bool m_allRequested = false; // once a view, whatever the answer is
    // Set by the first visit to the week tab, and read by openTab to avoid asking twice.
    bool m_weekRequested = false;
    // Copied from GlobalData by updateInfo; the list view takes its row count and members from
    // here.
    std::vector<CCSafeObject<AllianceDonateInfo>> m_data;
    // Measured on the clock of worldTime and left alone by the all-time tab.
    double m_refreshTime = 0;
    CCSafeObject<ListView> m_tabView;
};

class AllianceDonateRankCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceDonateRankCell* create(AllianceDonateInfo* member, int index);
    // May be called again for another member, as it empties the head and rank nodes before it
    // fills them.
    void setData(AllianceDonateInfo* member, int index);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    // Places with an index below this get a picture, the later ones a number.
    static constexpr int medals = 3;

    bool init(AllianceDonateInfo* member, int index);
    void showPlace(int index);

    Bound<Node> m_hintBGNode;
    Bound<Node> m_headNode;
    Bound<Node> m_rankNode;
    Bound<CCLabelQJTTF> m_text1;
    Bound<CCLabelQJ> m_text2;
    Bound<CCLabelQJ> m_text3;
    Bound<CCLabelQJ> m_numText;
    std::array<Bound<Node>, medals> m_numsprs;
    std::array<Bound<Node>, medals> m_sprBGs;
    Bound<Node> m_sprBG4; // of the player's own row
    Bound<Node> m_selfheadSpr;
    Bound<Node> m_otherheadSpr;

    CCSafeObject<AllianceDonateInfo> m_info;
    // Created in init ahead of the first setData, which draws custom pictures through it.
    CCSafeObject<ZVHeadImgNode> m_headImgNode;
};

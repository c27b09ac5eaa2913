/*
 * Fills a popup with one row for each rank or range of ranks and the rewards it earns. loadLayout
 * binds the nodes, then the list is placed in m_infoList and takes the content of its rows from
 * rewardsOf and titleOf. m_kind decides both the heading and the way rows are titled.
 */
#include "view/popup/events/ActivityRewardView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "view/popup/events/ActivityRankReward.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

ActivityRewardView* ActivityRewardView::create(ValueArray* ranges, int kind)
{
    return createWith<ActivityRewardView>(&ActivityRewardView::init, ranges, kind);
}

bool ActivityRewardView::init(ValueArray* ranges, int kind)
{
    PopupBaseView::init();
    m_ranges = ranges ? ranges : ValueArray::create();
    m_kind = kind;
    useSheets(this, {8}, {CCLoadSpriteType::goods});
    setIsHDPanel(true);
    setModelLayerOpacity(0);
    loadLayout(this, "ActivityRewardView");

    constexpr Size usualRow(600, 109);
    m_list = ListView::in(
        m_infoList, usualRow, [this] { return m_ranges->count(); },
        [this](int i) -> TableViewCell*
        {
            // The size callback makes the same check and gives such a row no size, so the two have
            // to agree.
            if (!rewardsOf(i))
                return nullptr;
            return m_list->cell<ActivityRankReward>(rewardsOf(i), titleOf(i), true, m_kind);
        });
    // Rows differ in height: three rewards take 3 * 85 + 25 = 280, the 25 being for the title. Set
    // before reloadData, which lays the rows out.
    m_list->setCellSizes(
        [this](int i)
        {
            constexpr int title = 25;
            const ValueArray* rewards = rewardsOf(i);
            return rewards
                       ? Size(usualRow.width,
                              static_cast<float>(rewards->count() * ActivityRankReward::rowHeight + title))
                       : Size();
        });
    // Lower numbers are asked first: the list, then the close button at 0, then the popup itself
    // at 1, which swallows the touch.
    m_list->setTouchPriority(-50);
    m_list->setPosition(20, 0);
    m_list->reloadData();
    m_closeBtn->setTouchPriority(0);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

bool ActivityRewardView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_titleTxt, m_closeBtn);
}

ControlHandler ActivityRewardView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &ActivityRewardView::onCloseClick);
}

void ActivityRewardView::onEnter()
{
    static constexpr const char* titles[] = {"105821", "105822", "133026", "133062", "138004", "138005"};
    PopupBaseView::onEnter();
    // The titles are indexed by Kind and must keep its order. A kind outside 0 to 5 gets the
    // heading of scoreTotalRanks.
    const bool isKnown = m_kind >= scoreRanks && m_kind <= warPlayers;
    m_titleTxt->setString(localText(titles[isKnown ? m_kind : scoreTotalRanks]));
}

/** Null for a range without any. */
ValueArray* ActivityRewardView::rewardsOf(int index) const
{
    ValueArray* rewards = CCCommonUtils::castDict(m_ranges->get(index))->getArray("reward");
    return rewards && rewards->count() > 0 ? rewards : nullptr;
}

std::string ActivityRewardView::titleOf(int index) const
{
    // For these kinds the place in the array is the rank: row 0 is titled with 1.
    if (m_kind != warPlayers)
        return localText("105828", {std::to_string(index + 1)});
    const ValueDict* range = CCCommonUtils::castDict(m_ranges->get(index));
    const int first = range->getInt("min");
    const int last = range->getInt("max");
    if (first == last)
        return localText("105828", {std::to_string(first)});
    // The range is put behind the text, not into it: min 4 and max 10 append "4~10".
    return localText("105828", {""}) + std::to_string(first) + "~" + std::to_string(last);
}

bool ActivityRewardView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_viewBg, touch))
        onCloseClick(nullptr, 0);
    return true;
}

void ActivityRewardView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

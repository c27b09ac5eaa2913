/*
 * Builds a panel that lists the rewards for the first purchase. The rewards are taken from
 * GlobalData once, turned into the same entries that pack contents use, and given a row each; a
 * later change of the data needs a new panel.
 */
#include "view/popup/offers/GoldFirstPayView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/control/ScrollView.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

namespace
{
// Brings both forms of reward into one shape. Goods keep their id and number in a dictionary of
// their own; for anything else the type itself serves as the id, so a reward of type 3 with num
// 500 becomes the entry {3, 500}.
PackEntry entryOf(const ValueDict& reward)
{
    const int type = reward.getInt("type");
    if (type != RewardController::goods)
        return {type, reward.getInt("num")};
    // A reward of the goods type must carry a dictionary under "value", as it is read without a
    // test.
    const ValueDict* item = reward.dict("value");
    return {item->getInt("id"), item->getInt("num")};
}
} // namespace

GoldFirstPayRewardCell* GoldFirstPayRewardCell::create(int value, int num, int kind)
{
    const Look look = {.tellsLevel = true, .countsEquipment = false};
    return createWith<GoldFirstPayRewardCell>(&GoldFirstPayRewardCell::init, "GoldFirstPayCell",
                                              PackEntry{value, num, kind}, look);
}

GoldFirstPayView* GoldFirstPayView::create(int value)
{
    return createWith<GoldFirstPayView>(&GoldFirstPayView::init, value);
}

bool GoldFirstPayView::init(int value)
{
    m_value = value;
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "GoldFirstPayView", {640, 480});
    m_titleLabel->setString(localText("101227"));
    m_moreLabel->setString(localText("101228"));

    ScrollView* list = scrollIn(m_listNode, 1);
    // The list does not scroll, which leaves drags to the list that the panel stands in.
    list->setTouchEnabled(false);
    std::vector<PackEntry> entries;
    for (const ValueDict* reward : recordsOf(GlobalData::shared()->firstPayInfo.firstPayReward))
        entries.push_back(entryOf(*reward));
    fillUpwards(list, entries, 60,
                [](const PackEntry& entry)
                { return GoldFirstPayRewardCell::create(entry.id, entry.count, entry.kind); });
    return true;
}

bool GoldFirstPayView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_moreLabel, m_listNode, m_touchMoreNode);
}

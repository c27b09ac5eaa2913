/*
 * Fills two kinds of rows for resource reports: what a march gathered together with the items it
 * found, and what a player sent, in up to four slots. Each row loads its layout once and is then
 * filled by setData, which first clears the former contents, so it can be given another report.
 * The static heightOf works from the report alone, without a row, and has to agree with the way
 * setData places things. The common base remembers the report shown, for the case that it is
 * deleted.
 */
#include "view/popup/mail/ResourceReportCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "model/MailResourceInfo.h"
#include "model/NameAndPortrait.h"
#include "model/ToolInfo.h"
#include "view/popup/mail/ReportParts.h"

#include <algorithm>

namespace
{
constexpr int lineHeight = 55;
constexpr float rowWidth = 640; // HD tablets show the rows larger as a whole

// A missing list counts as empty here. MailResourceCell still tells the two apart by looking at
// the pointer.
int countOf(const ValueArray* list)
{
    return list ? list->count() : 0;
}

/** Of a field that is no common one. */
std::string specialFieldName(int resource)
{
    // Any other value gives an empty name, including the -1 that setData passes when the list of
    // gathered things is empty.
    switch (resource)
    {
    case RewardController::wood:
        return localText("115377");
    case RewardController::stone:
        return localText("115379");
    case RewardController::iron:
        return localText("115378");
    case RewardController::food:
        return localText("115376");
    default:
        return "";
    }
}
} // namespace

// Both

bool ResourceReportCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return TileReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_PicNode, m_deleteBtn);
}

ControlHandler ResourceReportCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onDeleteBtnClick", &ResourceReportCell::onDeleteBtnClick);
}

// Runs at each filling, because the row may have shown another report before; onDeleteBtnClick
// takes the mail, the uid and the type from here.
void ResourceReportCell::showIn(MailListInfo* list, const std::string& reportUid, int type)
{
    m_list = list;
    m_reportUid = reportUid;
    m_type = type;
    m_deleteBtn->setVisible(false);
}

void ResourceReportCell::onDeleteBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A mail that is marked as saved keeps its reports: the player gets a hint and no request for
    // removal is made.
    if (m_list->save != 0)
        hint("105575");
    else
        MailController::getInstance()->removeOneMailResource(m_list->uid, m_reportUid,
                                                             std::to_string(m_type));
}

// Gathered

MailResourceCell* MailResourceCell::create(MailResourceInfo* report, MailListInfo* list)
{
    return createWith<MailResourceCell>(&MailResourceCell::init, report, list);
}

bool MailResourceCell::init(MailResourceInfo* report, MailListInfo* list)
{
    // The layout comes first, as setData writes into the nodes it binds.
    load("MailResourceCell");
    setData(report, list);
    return true;
}

bool MailResourceCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return ResourceReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_nameText, m_node2);
}

int MailResourceCell::heightOf(const MailResourceInfo& report)
{
    // The 145 already hold the first reward, so only those after it add a line. Two rewards and
    // three drops give 4 further lines and 145 + 220 = 365. Without a reward list, max keeps the
    // count from becoming -1, and one line is added for the notice: 200.
    const int furtherLines = countOf(report.dropList) + std::max(countOf(report.rewardList) - 1, 0);
    return 145 + lineHeight * (furtherLines + !report.rewardList);
}

void MailResourceCell::setData(MailResourceInfo* report, MailListInfo* list)
{
    showIn(list, report->uid, report->type);
    showTile(report->pointId);
    showTime(report->createTime);
    // A row of 365 puts the node at 220, and one of 145 at 0.
    m_node2->setPositionY(heightOf(*report) - 145); // it hangs from the top
    m_PicNode->removeAllChildren();
    m_lineY = 0;

    const std::vector<ValueDict*> gathered = recordsOf(report->rewardList);
    // Tests for a missing list, not an empty one. A missing list leads to the notice and the early
    // return below; an empty one goes on with a field of -1 and no reward lines.
    m_nameText->setVisible(report->rewardList);
    if (!report->rewardList)
    {
        CCLabelQJ* nothing = addReportLabel(m_PicNode, localText("108896"), 24, {0, 0.5f}, {50, 0});
        nothing->setDimensions({450, 70});
        nothing->setAlignment(HorizontalAlignment::left);
        nothing->setVerticalAlignment(VerticalAlignment::center);
        return;
    }
    const int field = gathered.empty() ? -1 : gathered.front()->getInt("t");
    // Level -1 marks a field with a name of its own; any other level is written before the usual
    // name, as in "Lv.3 ".
    if (report->level == -1)
        m_nameText->setString(specialFieldName(field));
    else
        m_nameText->setString("Lv." + std::to_string(report->level) + " " +
                              CCCommonUtils::getResourceProductByType(field));
    for (const ValueDict* reward : gathered)
        addLine(RewardController::getInstance()->getNameByType(reward->getInt("t"), 0), reward->getInt("v"),
                12);
    // A drop gets a line only if it is of the goods type and carries a "value" record; others are
    // passed over. The amount is the item's "rewardAdd".
    for (const ValueDict* drop : recordsOf(report->dropList))
        if (const ValueDict* item = drop->getDict("value");
            item && drop->getInt("type") == RewardController::goods)
            addLine(toolOf(item->getInt("itemId")).getName(), item->getInt("rewardAdd"), 10);
}

void MailResourceCell::addLine(const std::string& name, int amount, int gap)
{
    const auto y = static_cast<float>(m_lineY);
    const float middle = m_nameText->getPositionX() + m_nameText->getContentSize().width / 2;
    const CCLabelQJ* label = addReportLabel(m_PicNode, name, 24, {0.5f, 0.5f}, {middle, y});
    addReportLabel(m_PicNode, "+" + CC_CMDITOA(amount), 24, {1, 0.5f}, {rowWidth - 60, y});
    m_lineY -= static_cast<int>(label->getContentSize().height + gap);
}

// Sent

MailResourceHelpCell* MailResourceHelpCell::create(MailResourceHelpInfo* report, MailListInfo* list)
{
    return createWith<MailResourceHelpCell>(&MailResourceHelpCell::init, report, list);
}

bool MailResourceHelpCell::init(MailResourceHelpInfo* report, MailListInfo* list)
{
    load("MailResourceHelpCell");
    // The first slot comes from the layout and the other three are made here, which gives two
    // columns and two lines. A larger m_slots would need further places, since the loop reads one
    // for each slot after the first.
    m_slots[0] = m_PicNode;
    const Point places[] = {{370, 53.3f}, {68.8f, -6.7f}, {370, -6.7f}};
    for (size_t i = 1; i < m_slots.size(); ++i)
    {
        m_slots[i] = Node::create();
        m_slots[i]->setPosition(places[i - 1]);
        m_rewardNode->addChild(m_slots[i]);
    }
    setData(report, list);
    return true;
}

bool MailResourceHelpCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return ResourceReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_nameText, m_rewardNode, m_totalNode, m_rewardBG);
}

int MailResourceHelpCell::heightOf(const MailResourceHelpInfo& report)
{
    // Two rewards fit in a line, so the third one makes the row 80 higher. setData tests the same
    // limit, and its grounds of 215 and 135 are each 7 lower than the row.
    return countOf(report.rewardList) > 2 ? 222 : 142;
}

void MailResourceHelpCell::setData(MailResourceHelpInfo* report, MailListInfo* list)
{
    showIn(list, report->uid, report->type);
    showTile(report->pointId);
    showTime(report->createTime);
    m_nameText->setString(plainLine(nameWithAlliance(report->traderAlliance, report->fromName)));

    const bool hasTwoLines = countOf(report->rewardList) > 2;
    m_rewardBG->setContentSize({m_rewardBG->getContentSize().width, hasTwoLines ? 215.f : 135.f});
    // Raised by the 80 the row has gained, so the contents keep their distance from its upper
    // edge.
    m_totalNode->setPositionY(hasTwoLines ? 80 : 0);
    const std::vector<ValueDict*> rewards = recordsOf(report->rewardList);
    // Goes over the slots and not the rewards: slots left over from a longer report are emptied,
    // and a fifth reward is not shown.
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        if (!m_slots[i])
            continue;
        m_slots[i]->removeAllChildren();
        if (i >= rewards.size())
            continue;
        const int type = rewards[i]->getInt("t");
        const int amount = rewards[i]->getInt("v");
        m_slots[i]->addChild(
            CCLoadSprite::createSprite(RewardController::getInstance()->getPicByType(type, amount)));
        addReportLabel(m_slots[i], "+ " + CC_CMDITOA(amount), 23, {0, 0.5f}, {52, 0}, {125, 98, 63});
    }
}

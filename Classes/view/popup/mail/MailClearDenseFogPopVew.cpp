/*
 * Lists the reports of cleared fog, each in a cell that grows with its rewards. The popup hands
 * its kind to initList and supplies the reports, their sizes and their cells through overrides. A
 * cell fills its texts and rewards in setData and then moves the parts below to fit the texts.
 * extraHeightOf serves both the size of the cell and its inner layout, which keeps the two in
 * step.
 */
#include "view/popup/mail/MailClearDenseFogPopVew.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/command/MailReadCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/WorldController.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "model/DenseFogInfo.h"
#include "view/shapes/ListView.h"
#include "view/shapes/RewardGrid.h"
#include "view/shapes/Sheets.h"

namespace
{
int extraHeightOf(DenseFogInfo& report)
{
    const ValueArray* rewards = report.getNormalReward();
    // The layout already has room for one row of rewards, so just the rows beyond it count: one
    // row adds nothing, three add two row heights.
    return (RewardGrid::rowsOf(rewards ? rewards->count() : 0) - 1) * RewardGrid::rowHeight;
}

class MailDenseFogCell : public TableViewCell, public LayoutOwner
{
public:
    // The height with a single row of rewards; sizeOf adds the extra rows.
    static constexpr int height = 460;

    static MailDenseFogCell* create(DenseFogInfo* report)
    {
        return createWith<MailDenseFogCell>(&MailDenseFogCell::init, report);
    }
    void setData(DenseFogInfo* report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(DenseFogInfo* report);
    void adjustUI();
    void setRewardUI(DenseFogInfo& report);

    Size m_groundSize; // for one row of rewards
    Bound<Node> m_totalNode;
    Bound<Node> m_rewardNode;
    Bound<Node> m_rewardParent;
    Bound<NineSprite> m_rewardBG;
    Bound<SystemLabel> m_des1;
    Bound<SystemLabel> m_des2;
    Bound<SystemLabel> m_des3;
    Bound<Sprite> m_cityIcon;
};

bool MailDenseFogCell::init(DenseFogInfo* report)
{
    loadLayout(this, "MailClearDenseFog", Size(640, height));
    // Taken before setData stretches the ground. setRewardUI works from this size, so filling the
    // cell again does not add to an earlier stretch.
    m_groundSize = m_rewardBG->getContentSize();
    setData(report);
    return true;
}

bool MailDenseFogCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_totalNode, m_rewardNode, m_rewardParent, m_rewardBG, m_des1, m_des2, m_des3, m_cityIcon);
}

void MailDenseFogCell::setData(DenseFogInfo* report)
{
    m_des1->setString(
        localText("10005042", {localText(WorldController::getLangueByCityType(report->pointInfo))}));
    m_des2->setString(CCCommonUtils::timeStampToDate(report->getCreateTime()));
    m_cityIcon->setDisplayFrame(
        CCLoadSprite::loadResource(WorldController::getCityIconByCityType(report->pointInfo)));
    m_des3->setString(localText("10005044"));
    setRewardUI(*report);
    // Comes after the texts are set, because it measures the labels' heights.
    adjustUI();
}

void MailDenseFogCell::adjustUI()
{
    // Gives a label's lower edge, reckoning its position as its top. With m_des1 at 300 and 40
    // high, m_des2 goes to 253; a longer first text pushes it further down.
    const auto below = [](const Bound<SystemLabel>& label)
    { return label->getPositionY() - label->getContentSize().height; };
    m_des2->setPositionY(below(m_des1) - 7);
    m_rewardParent->setPositionY(below(m_des3) - 35);
}

void MailDenseFogCell::setRewardUI(DenseFogInfo& report)
{
    const RewardGrid grid{.frameSize = 108, .step = 180, .iconY = -40, .nameY = -115, .amountY = -140};
    grid.fill(m_rewardNode, report.getNormalReward());
    // A report without a reward list hides the whole reward part.
    m_rewardParent->setVisible(report.getNormalReward());
    const auto extra = static_cast<float>(extraHeightOf(report));
    m_rewardBG->setContentSize({m_groundSize.width, m_groundSize.height + extra});
    // The cell grows upwards from its origin, so the content is raised by the same amount to stay
    // at the top.
    m_totalNode->setPositionY(extra);
}
} // namespace

MailClearDenseFogPopVew* MailClearDenseFogPopVew::create(MailClearDenseCellFogInfo* mail)
{
    return createWith<MailClearDenseFogPopVew>(&MailClearDenseFogPopVew::init, mail);
}

bool MailClearDenseFogPopVew::init(MailClearDenseCellFogInfo* mail)
{
    // Static, so references to it remain valid after init has returned.
    static constexpr Kind kind{.category = MailReadBatchCommand::fogReports,
                               .change = MailController::fogListChange,
                               .title = "10005036",
                               .heading = "10005036",
                               .endsTall = true};
    useSheets(this, {206, 1012}, {CCLoadSpriteType::goods});
    // Must be set before initList, as reports reads the list from it.
    m_fogs = mail;
    return initList(mail, kind);
}

ValueArray* MailClearDenseFogPopVew::reports() const
{
    return m_fogs->getFogList();
}

Size MailClearDenseFogPopVew::sizeOf(RefObject* report) const
{
    // The cast is unchecked, here and in cellOf, so getFogList may hold nothing but DenseFogInfo.
    auto* fog = static_cast<DenseFogInfo*>(report);
    // With one row of rewards this is 460; a second row adds RewardGrid::rowHeight, the same
    // amount by which setRewardUI stretches the ground.
    return Size(640, MailDenseFogCell::height + extraHeightOf(*fog));
}

TableViewCell* MailClearDenseFogPopVew::cellOf(RefObject* report)
{
    return m_list->cell<MailDenseFogCell>(static_cast<DenseFogInfo*>(report));
}

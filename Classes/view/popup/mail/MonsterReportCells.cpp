/*
 * Builds the cell for one hunt report, choosing the class by the report's result. Each kind of
 * cell first calls showMonster, which loads its layout and fills in the monster, time and tile,
 * and then adds its own title and texts. Army figures and rewards come from shared methods of the
 * base class. Further rows of rewards make the cell grow, with the same sums that reportGrowth
 * offers to other callers.
 */
#include "view/popup/mail/MonsterReportCells.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/MailMonsterInfo.h"
#include "view/shapes/RewardGrid.h"

#include <algorithm>

void showReportHead(Node* holder, const std::string& frame)
{
    constexpr float widest = 96;
    Sprite* picture = CCLoadSprite::createSprite(frame, true, CCLoadSpriteType::monster);
    // Shrinks wide pictures but enlarges none: 192 wide gives 96 / 192 = 0.5, while 48 wide stays
    // at 1. The inner max keeps an empty picture from causing a division by zero.
    picture->setScale(std::min(1.0f, widest / std::max(1.0f, picture->getContentSize().width)));
    // Emptied first, so that a second call replaces the picture instead of laying another over it.
    holder->removeAllChildren();
    holder->addChild(picture);
}

RewardGrid reportRewardGrid()
{
    RewardGrid grid;
    // Other screens keep the places that RewardGrid itself starts with.
    if (isHD())
    {
        grid.iconY = 10;
        grid.nameY = -53.6f;
        grid.amountY = -77.6f;
    }
    return grid;
}

int reportGrowth(int rewardRows)
{
    // The layout already has room for one row, so 1 gives 0 and 3 gives two row heights. Zero rows
    // would give a negative growth; showRewards asks only from two rows on.
    return (rewardRows - 1) * byScreen(RewardGrid::rowHeight, 320);
}

void makeRoomForRewards(int rewardRows, Node* ground, Node* above, Node* below)
{
    const auto growth = static_cast<float>(reportGrowth(rewardRows));
    ground->growBy(0, growth);
    // Where `below` is a child of `above`, the two moves cancel out: it keeps its height in the
    // cell while all the rest rises.
    above->moveBy(0, growth);
    below->moveBy(0, -growth);
}

// Any result

MonsterReportCell* MonsterReportCell::createFor(MailMonsterInfo* report)
{
    // Any result without a case of its own is shown as a victory, so a new kind of result needs
    // its case here.
    switch (report->resultKind)
    {
    case MailMonsterInfo::killedFirst:
        return MailMonsterFirstKillCell::create(report);
    case MailMonsterInfo::monsterSurvived:
        return MailMonsterFailCell::create(report, false);
    case MailMonsterInfo::missed:
        return MailMonsterFailCell::create(report, true);
    default:
        return MailMonsterVictoryCell::create(report);
    }
}

bool MonsterReportCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class is asked first, and the chain stops at the first one that takes the name.
    // Subclasses extend it in the same way.
    return TileReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleText, m_rewardTitleText, m_nameText, m_totalNode, m_headNode, m_rewardNode,
                        m_rewardBG, m_woundedTitleText, m_woundedText, m_powerTitleText, m_powerText,
                        m_killTitleText, m_killText, m_numTitleText, m_numText);
}

void MonsterReportCell::showMonster(const char* layout, MailMonsterInfo* report)
{
    // The layout has to be loaded first, since the lines below write to members bound from it.
    load(layout);
    m_isLink = report->type == MailType::monsterHunt;
    m_monster = CCCommonUtils::getNameById(report->monsterId);
    // Name and level are kept in members because the first-kill and fail cells put them into their
    // own texts afterwards.
    m_level = CCCommonUtils::getPropById(report->monsterId, "level");
    m_nameText->setString(m_monster + " Lv." + m_level);
    showTime(report->createTime);
    showTile(report->tileIndex);

    showReportHead(m_headNode, CCCommonUtils::getPropById(report->monsterId, "monster") + ".png");
}

void MonsterReportCell::showArmy(const MailMonsterInfo& report)
{
    // The labels' names do not tell what they show: m_woundedText gets the total, m_killText the
    // survivors and m_numText the hurt. Go by the values when changing one.
    m_woundedTitleText->setString(localText("108600", {""}));
    m_woundedText->setString(CC_CMDITOA(report.total));
    m_powerTitleText->setString(localText("102163"));
    // The minus is added here, so a loss is expected as a positive number: 500 reads as -500.
    m_powerText->setString("-" + CC_CMDITOA(report.selfPowerLost));
    m_killTitleText->setString(localText("105546"));
    m_killText->setString(CC_CMDITOA(report.survived));
    m_numTitleText->setString(localText("105545"));
    m_numText->setString(CC_CMDITOA(report.hurt));
}

void MonsterReportCell::showRewards(const RewardGrid& grid, const MailMonsterInfo& report, Node* below)
{
    m_rewardTitleText->setString(localText("114131"));
    const int rows = grid.fill(m_rewardNode, report.rewardList);
    // A single row, or none, leaves the layout as it was loaded.
    if (rows > 1)
        makeRoomForRewards(rows, m_rewardBG, m_totalNode, below);
}

// A victory

MailMonsterVictoryCell* MailMonsterVictoryCell::create(MailMonsterInfo* report)
{
    return createWith<MailMonsterVictoryCell>(&MailMonsterVictoryCell::init, report);
}

bool MailMonsterVictoryCell::init(MailMonsterInfo* report)
{
    showMonster("MailMonster2Cell", report);
    m_titleText->setString(localText("105117"));
    m_rewardTitleText->setColor({255, 207, 164});
    showArmy(*report);
    // The army section lies under the rewards and is what gives way to further rows.
    showRewards(reportRewardGrid(), *report, m_armInfoNode);
    return true;
}

bool MailMonsterVictoryCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonsterReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_armInfoNode);
}

// The first one

MailMonsterFirstKillCell* MailMonsterFirstKillCell::create(MailMonsterInfo* report)
{
    return createWith<MailMonsterFirstKillCell>(&MailMonsterFirstKillCell::init, report);
}

bool MailMonsterFirstKillCell::init(MailMonsterInfo* report)
{
    showMonster("MailMonster1Cell", report);
    m_titleText->setString(localText("103758"));
    // The text takes this level and the next: for level "7" it gets "7" and "8". The level is
    // text, hence the conversion before adding.
    m_firstkillTipText->setString(localText("103759", {m_level, std::to_string(wholeOf(m_level) + 1)}));
    // Starts from the plain grid, not from reportRewardGrid, so the places set there for HD do not
    // apply here.
    RewardGrid grid;
    grid.captivesColor = grid.nameColor;
    grid.captivesQuality = RewardGrid::noGround;
    grid.hasPotion = false;
    showRewards(grid, *report, m_firstkillTipText);
    return true;
}

bool MailMonsterFirstKillCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonsterReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_firstkillTipText);
}

// None

MailMonsterFailCell* MailMonsterFailCell::create(MailMonsterInfo* report, bool isMiss)
{
    return createWith<MailMonsterFailCell>(&MailMonsterFailCell::init, report, isMiss);
}

bool MailMonsterFailCell::init(MailMonsterInfo* report, bool isMiss)
{
    showMonster("MailMonsterCell", report);
    // Exactly one of the two nodes is seen, though both belong to the same layout.
    m_nodeMiss->setVisible(isMiss);
    m_nodeFail->setVisible(!isMiss);
    m_titleText->setString(localText(isMiss ? "103786" : "105118"));
    m_tipText->setString(localText("103757", {m_level, m_monster}));
    // A miss gets a text with the monster's name in place of the army figures. Neither case shows
    // rewards.
    if (isMiss)
        m_missText->setString(localText("103787", {m_monster}));
    else
        showArmy(*report);
    return true;
}

bool MailMonsterFailCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MonsterReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_tipText, m_missText, m_nodeMiss, m_nodeFail);
}

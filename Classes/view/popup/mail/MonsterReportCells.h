#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/TileReportCell.h"

class MailMonsterInfo;
struct RewardGrid;

/** One hunt: the monster, its tile, and by the result what was won and lost. */
class MonsterReportCell : public TileReportCell
{
public:
    static MonsterReportCell* createFor(MailMonsterInfo* report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    void showMonster(const char* layout, MailMonsterInfo* report);
    void showArmy(const MailMonsterInfo& report);
    /** Further rows push what is above them up, and `below` down. */
    void showRewards(const RewardGrid& grid, const MailMonsterInfo& report, Node* below);

    std::string m_monster;
    std::string m_level;
    Bound<CCLabelQJ> m_titleText;
    BoundLabel m_rewardTitleText;

private:
    BoundLabel m_nameText;
    Bound<Node> m_totalNode;
    Bound<Node> m_headNode;
    Bound<Node> m_rewardNode;
    Bound<NineSprite> m_rewardBG;
    Bound<CCLabelQJ> m_woundedTitleText;
    Bound<CCLabelQJ> m_woundedText;
    Bound<CCLabelQJ> m_powerTitleText;
    Bound<CCLabelQJ> m_powerText;
    Bound<CCLabelQJ> m_killTitleText;
    Bound<CCLabelQJ> m_killText;
    Bound<CCLabelQJ> m_numTitleText;
    Bound<CCLabelQJ> m_numText;
};

class MailMonsterVictoryCell : public MonsterReportCell
{
public:
    static MailMonsterVictoryCell* create(MailMonsterInfo* report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailMonsterInfo* report);

    Bound<Node> m_armInfoNode;
};

/** The first monster of its level. */
class MailMonsterFirstKillCell : public MonsterReportCell
{
public:
    static MailMonsterFirstKillCell* create(MailMonsterInfo* report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailMonsterInfo* report);

    Bound<CCLabelQJ> m_firstkillTipText;
};

/** It has survived, or was gone. */
class MailMonsterFailCell : public MonsterReportCell
{
public:
    static MailMonsterFailCell* create(MailMonsterInfo* report, bool isMiss);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailMonsterInfo* report, bool isMiss);

    Bound<CCLabelQJ> m_tipText;
    Bound<CCLabelQJ> m_missText;
    Bound<Node> m_nodeMiss;
    Bound<Node> m_nodeFail;
};

/** The monster, dragon or player that a report is about, in place of the holder's children. */
void showReportHead(Node* holder, const std::string& frame);
/** Of the grid in hunts' and dragons' reports. */
RewardGrid reportRewardGrid();
/** By how much a report grows for further rows of rewards. */
int reportGrowth(int rewardRows);
/** The report grows around its rewards: `above` holds all of it, `below` what lies under them. */
void makeRoomForRewards(int rewardRows, Node* ground, Node* above, Node* below);

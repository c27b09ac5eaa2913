/*
 * Declares the standings panel and its three kinds of row, each of which plugs into the ladder's
 * base classes by overriding the method that makes the next kind. The panel makes tiers, a tier
 * makes levels and a level makes entries. Opening, closing and placing stay in the base classes,
 * so these types add only layouts, labels and texts.
 */
#pragma once

#include "engine/control/TableViewCell.h"
#include "view/popup/dragonBattle/DragonLadder.h"

class Button;
class CCLabelQJ;

/** The standings of the dragon battle: where the player's alliance is, and who stands on each tier. */
class DragonHistoryView : public LadderView
{
public:
    static DragonHistoryView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    // Has to end with the tiers, which need the bound and stretched list.
    bool init() override;
    LadderTier* createTier(int tier) override;
    void onRewardClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_tip;
    Bound<CCLabelQJ> m_aTitleTxt;
    Bound<CCLabelQJ> m_aRankTxt;
    Bound<CCLabelQJ> m_titleValue;
    Bound<CCLabelQJ> m_rankValue;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Button> m_rewardBtn;
    // Moved down by as much as the list grows.
    Bound<Node> m_buttom;
};

// A tier's row. Only tier 0 fills and shows the top node; the others unfold levels instead.
class DragonHistoryRecordCell : public LadderTier
{
public:
    static DragonHistoryRecordCell* create(int tier, Node* clipNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int tier, Node* clipNode);
    LadderLevel* createLevel(int level) override;
    // The base calls it with true only for tier 0, and with false whenever a tier is closed.
    void showTopNode(bool visible) override;

    Bound<Node> m_topNode; // the highest tier's one alliance
    Bound<Node> m_flagNode;
    Bound<CCLabelQJ> m_rankTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<CCLabelQJ> m_kingdomTxt;
    Bound<CCLabelQJ> m_winTxt;
    Bound<CCLabelQJ> m_allianceNameTxt;
};

// A level's row, whose nested list is filled with member cells.
class DragonHistoryTowCell : public LadderLevel
{
public:
    static DragonHistoryTowCell* create(int level, int tier, Node* clipNode);

private:
    bool init(int level, int tier, Node* clipNode);
    TableViewCell* entry() override;
};

/** An alliance of a level, the same everywhere so far. */
class DragonHistoryMemberCell : public TableViewCell, public LayoutOwner
{
public:
    static DragonHistoryMemberCell* create();
    // Takes no record, so cells are interchangeable.
    void setData();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_allianceNameTxt;
    Bound<CCLabelQJ> m_rankTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<Node> m_flagNode;
};

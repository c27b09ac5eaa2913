/*
 * Declares the view, tier, level and entry of the dragon battle's reward ladder. The first three
 * override the factory method that the ladder's base classes use to get the next step down, so a
 * new kind of row is brought in by changing one of those overrides. Tiers and entries bind layout
 * members of their own, while the level adds none.
 */
#pragma once

#include "engine/control/TableViewCell.h"
#include "view/popup/dragonBattle/DragonLadder.h"

class Button;
class CCLabelQJ;

/** What the tiers of the dragon battle's ladder win. */
class DragonBattleRewardView : public LadderView
{
public:
    static DragonBattleRewardView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    // Gives a new tier with the list as its clip node.
    LadderTier* createTier(int tier) override;
    void onHelpClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleTxt;
    Bound<Button> m_infoBtn;
};

class DragonRewardTitleCell : public LadderTier
{
public:
    static DragonRewardTitleCell* create(int tier, Node* clipNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int tier, Node* clipNode);
    LadderLevel* createLevel(int level) override;
    // Switches the top reward on or off. init() starts with it off.
    void showTopNode(bool visible) override;

    Bound<Node> m_topNode; // the highest tier's one reward
    Bound<CCLabelQJ> m_topTxt;
};

class DragonRewardSubTitleCell : public LadderLevel
{
public:
    static DragonRewardSubTitleCell* create(int level, int tier, Node* clipNode);

private:
    bool init(int level, int tier, Node* clipNode);
    // Supplies one row of the opened level as a DragonRewardCell.
    TableViewCell* entry() override;
};

/** A reward, the same for every level so far. */
class DragonRewardCell : public TableViewCell, public LayoutOwner
{
public:
    static DragonRewardCell* create();
    // Fills in the fixed name and picture. init() calls it once the layout is loaded.
    void setData();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Node> m_icon;
};

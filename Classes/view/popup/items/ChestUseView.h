#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <map>

class CCLabelQJ;
class ChestUseViewCell;

/** A panel with a row for each reward, as high as they need. A touch beside it closes it. */
class RewardPanel : public PopupBaseView,
                    public LayoutOwner,
                    public TouchDelegate,
                    public TableViewDataSource,
                    public TableViewDelegate
{
public:
    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    Size cellSizeForTable(TableView* table) override;
    int numberOfCellsInTableView(TableView* table) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;

protected:
    /** Takes the rewards of "itemEffectObj". */
    bool load(ValueDict* data);
    /** `maxRows`: from which number on the panel keeps its full height. */
    void fitPanel(int maxRows);
    void addTable(int touchPriority);
    virtual void fillRow(ChestUseViewCell* row, const ValueDict* reward) = 0;
    int rowCount() const { return m_rewards ? m_rewards->count() : 0; }

    CCSafeObject<ValueArray> m_rewards;
    Bound<Node> m_sprBG;
    Bound<Node> m_subNode;
    Bound<Node> m_tableNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<Node> m_bgNode;
};

/**
 * What a chest held. The player gets it when the panel closes, or before the server says anything further:
 * rewards are totals, and must not overwrite newer ones.
 */
class ChestUseView : public RewardPanel
{
public:
    static ChestUseView* create(ValueDict* data);

    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    void fillRow(ChestUseViewCell* row, const ValueDict* reward) override;

private:
    bool init(ValueDict* data);
    void moveExperienceToFront();
    void mergeSameThings();
    void giveRewards(RefObject* object = nullptr);

    /** Of each thing in the chest. */
    struct Sum
    {
        int pieces = 0;
        int gain = 0; // of an item
    };
    std::map<int, Sum> m_sums;                // by item id
    CCSafeObject<ValueArray> m_mergedRewards; // that show in the row of an earlier one
    bool m_isGiven = false;
};

/** What a day of the sign-in brings. */
class ChestRDView : public RewardPanel
{
public:
    static constexpr int dailySignIn = 99999; // in place of a day

    static ChestRDView* create(ValueDict* data);
    /** For these rewards of that day. */
    static void open(const ValueArray* rewards, int day);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;

protected:
    void fillRow(ChestUseViewCell* row, const ValueDict* reward) override;

private:
    bool init(ValueDict* data);
};

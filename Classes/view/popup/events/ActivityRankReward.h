#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class ValueDict;

/** A reward with its picture, name and amount. */
class ActivityRankRewardCell : public Node, public LayoutOwner
{
public:
    static ActivityRankRewardCell* create(ValueDict* reward);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    bool init(ValueDict* reward);

    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
};

/**
 * What a rank earns: its rewards below each other, under the rank. Its origin is the lower end of the list
 * for the kinds of `ActivityRewardView`; for others with the title on top the first reward is the lowest one;
 * else the title stands at the origin and the rewards hang down from it.
 */
class ActivityRankReward : public TableViewCell
{
public:
    static constexpr int rowHeight = 85;

    static ActivityRankReward* create(ValueArray* rewards, const std::string& title, bool titleOnTop,
                                      int kind);
    void setData(ValueArray* rewards, const std::string& title, bool titleOnTop, int kind);
    /** In a column of them. */
    int getTotalH() const;

private:
    bool init() override;

    CCSafeObject<ValueArray> m_rewards;
    CCSafeObject<CCLabelQJ> m_titleLabel;
    CCSafeObject<Node> m_rows;
};

#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <map>
#include <string>

class CCLabelQJ;
class Sprite;

/** The items that friends with a city of some level bring, one below the other. */
class InviteForGiftViewRewardShowCell : public TableViewCell
{
public:
    /** Counts by item id. */
    static InviteForGiftViewRewardShowCell* create(const std::map<std::string, int>& items);
    void setData(const std::map<std::string, int>& items);
    float getHG() const { return getContentSize().height; }

private:
    bool init(const std::map<std::string, int>& items);

    Node* m_rows = nullptr; // a child
};

/** One of these items. */
class InviteForGiftViewRewardShowCellDetail : public Node, public LayoutOwner
{
public:
    static InviteForGiftViewRewardShowCellDetail* create(const std::string& itemId, int count);
    void setData(const std::string& itemId, int count);
    float getHG() const { return getContentSize().height; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& itemId, int count);

    Bound<Node> m_leftPicNode;
    Bound<Sprite> m_leftPicBG;
    Bound<CCLabelQJ> m_leftText;
    Bound<CCLabelQJ> m_rightText;
};

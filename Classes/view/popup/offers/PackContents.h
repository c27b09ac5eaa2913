#pragma once

#include "Ext/Bindings.h"

#include <functional>
#include <string>
#include <vector>

class CCLabelQJ;
class ScrollView;

/** Something that comes with a pack. */
struct PackEntry
{
    enum Kind
    {
        goods = 0, // ids up to 9 are resources
        equipment = 1
    };

    int id = 0;
    int count = 0;
    int kind = goods;
};

/**
 * Those of a list such as "200201;10|5;100". What is no pair of id and count is left out, but counts for the
 * `tail`: that many entries from the end on.
 */
std::vector<PackEntry> readPackEntries(const std::string& list, int kind, size_t tail = SIZE_MAX);

/** The rows stand on one another from the first up, and the list shows its top. */
void fillUpwards(ScrollView* list, const std::vector<PackEntry>& entries, float rowHeight,
                 const std::function<Node*(const PackEntry&)>& makeRow, float x = 0);

/** A row for such an entry. */
class PackRow : public Node, public LayoutOwner
{
public:
    PackRow();
    ~PackRow() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    static constexpr int noGround = 0;

    /** How its pictures fit, and what it tells of equipment. */
    struct Look
    {
        int goodsSize = 55;
        int resourceGround = 55; // or `noGround`
        int resourceSize = 52;
        int equipmentGround = 55;
        int equipmentSize = 52;
        bool tellsLevel = false;
        bool countsEquipment = true;
    };

    bool init(const char* layout, const PackEntry& entry, const Look& look);

private:
    void showResource(int type, const Look& look);
    void showEquipment(int id, const Look& look);

    Bound<CCLabelQJ> m_nameLabel, m_numLabel;
    Bound<Node> m_iconNode;
};

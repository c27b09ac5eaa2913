#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;

/** The soldiers of one kind, as reports and the watch tower list them. */
class DetectArmyCell : public TableViewCell, public LayoutOwner
{
public:
    /** A count below 0 is not shown. With `hidesKind` only their tier is told. */
    static DetectArmyCell* create(const std::string& armyId, int count, bool isApproximate, bool hidesKind);
    void setData(const std::string& armyId, int count, bool isApproximate);

    /** From 0: the last two digits of a soldier's id. */
    static int levelOf(const std::string& armyId);
    /** The picture of a monster's soldiers, by a number from 0 to 10; else empty. */
    static std::string getNeutralIcon(int number);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& armyId, int count, bool isApproximate, bool hidesKind);

    bool m_hidesKind = false;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_nunText;
    Bound<Node> m_headPicNode;
    Bound<Node> m_levelNode;
};

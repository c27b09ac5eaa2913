#pragma once

#include "Ext/Bindings.h"

class CCLabelQJ;
class ValueDict;

/** One kind of soldiers among somebody's troops. */
class YuanJunSoldierCell : public Node, public LayoutOwner
{
public:
    /** Of "armyId" and "count", as the server lists them. */
    static YuanJunSoldierCell* create(ValueDict* soldiers);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueDict* soldiers);
    void showIcon(const std::string& armyId);

    Bound<Node> m_icon;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
};

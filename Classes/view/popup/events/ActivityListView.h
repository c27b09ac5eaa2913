#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "view/popup/PopupBaseView.h"

class ActivityEventObj;
class ListView;
class ValueDict;

/** The list of events, as it was when the player opened it, below the pages of their banners. */
class ActivityListView : public PopupBaseView, public LayoutOwner
{
public:
    /** The name or the phase of the score event is known now. */
    static constexpr const char* cellRefresh = "activity_cell_refresh";

    static ActivityListView* create();
    static Size sizeOfRow();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    ActivityEventObj* eventAt(int index) const;
    void getServerData(ValueDict* params);

    CCSafeObject<ValueArray> m_events;
    CCSafeObject<ListView> m_list;
    Bound<Node> m_infoList;
    Bound<Node> m_adNode;
    Bound<Node> m_viewBg;
};

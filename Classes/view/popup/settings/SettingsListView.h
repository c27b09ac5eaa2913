#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class ListView;

/** A panel that is one list: languages, countries, switches. */
class SettingsListView : public PopupBaseView, public LayoutOwner
{
public:
    ~SettingsListView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    SettingsListView();
    bool load(const char* layout, const char* titleId);
    /** A row of sections has that size: on large tablets it is scaled. */
    static Size sectionSize(float height);
    static void fitSection(Node* section);

    Bound<Node> m_listContainer;
    CCSafeObject<ListView> m_tableView;
};

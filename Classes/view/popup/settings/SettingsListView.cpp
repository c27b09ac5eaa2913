/*
 * Gives panels that consist of one list their common start in load, and sizes for rows and
 * sections that grow by the same factor on large tablets.
 */
#include "view/popup/settings/SettingsListView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "view/shapes/ListView.h"

static constexpr float padScale = 2.4f;

SettingsListView::SettingsListView() = default;

SettingsListView::~SettingsListView() = default;

bool SettingsListView::load(const char* layout, const char* titleId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, layout);
    setTitleName(localText(titleId));
    return true;
}

bool SettingsListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listContainer);
}

// A height of 100 gives 640 x 100, or 1536 x 240 on a large tablet. fitSection has to scale the
// section by the same padScale, or it won't fill its row.
Size SettingsListView::sectionSize(float height)
{
    return byScreen(Size(640, height), Size(640, height) * padScale);
}

void SettingsListView::fitSection(Node* section)
{
    if (isHD())
        section->setScale(padScale);
}

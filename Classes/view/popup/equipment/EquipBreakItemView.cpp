/*
 * Shows the items gained from a breakdown as a scrolling list with their total, until the player
 * confirms or taps beside the panel. The text handed to create is parsed by setData into pairs of
 * item id and count, and the list asks for its length and its rows through two callbacks that read
 * those pairs. Each row is an EquipMateCell, which draws the icon on a ground of the item's
 * colour, with name and count. The pairs and the list must change together, so setData ends with a
 * reload.
 */
#include "view/popup/equipment/EquipBreakItemView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/ToolInfo.h"
#include "view/shapes/ListView.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"

static Size rowSize()
{
    return byScreen(Size(620, 90), Size(900, 150));
}

EquipBreakItemView* EquipBreakItemView::create(const std::string& gains)
{
    return createWith<EquipBreakItemView>(&EquipBreakItemView::init, gains);
}

bool EquipBreakItemView::init(const std::string& gains)
{
    useSheets(this, {11, 7});
    PopupBaseView::init();
    setIsHDPanel(true);
    // The labels and nodes used below are bound while the layout loads, so this comes first.
    loadLayout(this, "EquipBreakItemView", Director::shared()->getWinSize());
    m_nameLabel->setString(localText("119054"));
    // Must exist before setData runs, which reloads it. The callbacks look up m_gains at the time
    // they are called and keep no copy.
    m_tableView = ListView::in(
        m_infoList, rowSize(), [this] { return m_gains.size(); },
        [this](int i) { return m_tableView->cell<EquipMateCell>(m_gains[i].first, m_gains[i].second); });
    m_tableView->setTouchPriority(0);
    CCCommonUtils::setButtonTitle(m_okBtn, localText("confirm"));
    setData(gains);
    closeBeside(this, m_touchNode, 0);
    return true;
}

bool EquipBreakItemView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_okBtn, m_touchNode, m_infoList, m_nameLabel, m_msg1Label, m_msg2Label);
}

ControlHandler EquipBreakItemView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickOKBtn", &EquipBreakItemView::onClickOKBtn);
}

void EquipBreakItemView::setData(const std::string& gains)
{
    m_gains.clear();
    int total = 0;
    for (const std::string& gain : CCCommonUtils::splitString(gains, ";"))
    {
        const std::vector<int> parts = numbersOf(gain, "|");
        // An entry without exactly two numbers is dropped and adds nothing to the total:
        // "101|2;7;103|5" gives two rows and a total of 7.
        if (parts.size() != 2)
            continue;
        m_gains.emplace_back(parts[0], parts[1]);
        total += m_gains.back().second;
    }
    m_msg2Label->setString(localText("119055", {std::to_string(total)}));
    m_tableView->reloadData();
}

void EquipBreakItemView::onClickOKBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// A row

EquipMateCell* EquipMateCell::create(int itemId, int count)
{
    return createWith<EquipMateCell>(&EquipMateCell::init, itemId, count);
}

bool EquipMateCell::init(int itemId, int count)
{
    loadSheets({11}); // the popup releases it
    loadLayout(this, "EquipMateCell", rowSize());
    setData(itemId, count);
    return true;
}

bool EquipMateCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_picNode, m_nameLabel, m_levelLabel);
}

void EquipMateCell::setData(int itemId, int count)
{
    const int iconSize = byScreen(60, 120);
    ToolInfo& item = toolOf(itemId);
    // Clears the former picture, so that a second call on the same row does not stack icons.
    m_picNode->removeAllChildren();
    addOnGround(m_picNode, item.color, iconSize,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                           CCLoadSpriteType::goods));
    m_nameLabel->setString(item.getName());
    m_levelLabel->setString("+" + std::to_string(count));
}

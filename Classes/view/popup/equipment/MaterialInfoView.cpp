/*
 * Fills a window with the name, amount, description and picture of one material and decides
 * whether its button for combining is shown. init loads the layout, which binds the labels, and
 * then hands the id to setData, which reads the material's ToolInfo. A press on the button opens
 * MateCreateView for the same id and closes this window.
 */
#include "view/popup/equipment/MaterialInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/ToolInfo.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"

MaterialInfoView* MaterialInfoView::create(int itemId)
{
    return createWith<MaterialInfoView>(&MaterialInfoView::init, itemId);
}

bool MaterialInfoView::init(int itemId)
{
    useSheets(this, {11, 7});
    PopupBaseView::init();
    setIsHDPanel(true);
    // Binds the members that setData and closeBeside use, so both have to come after it.
    loadLayout(this, "MaterialInfoView", Director::shared()->getWinSize());
    setData(itemId);
    closeBeside(this, m_touchNode);
    return true;
}

bool MaterialInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mateBtn, m_touchNode, m_picNode, m_nameLabel, m_name1Label, m_numLabel, m_info1Label,
                 m_info2Label, m_msg1Label, m_msg2Label);
}

ControlHandler MaterialInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickMateBtn", &MaterialInfoView::onClickMateBtn);
}

void MaterialInfoView::setData(int itemId)
{
    constexpr int bestColour = 5;
    m_mateId = itemId;
    ToolInfo& material = toolOf(itemId);
    m_nameLabel->setString(localText("102271"));
    m_name1Label->setString(material.getName());
    m_numLabel->setString(localText("104907", {std::to_string(material.getCNT())}));
    m_msg2Label->setString(localText("108730"));
    m_info1Label->setString(localText(material.des));
    m_info2Label->setString(localText("119078"));

    const bool isBest = material.color == bestColour;
    // Button and m_msg1Label exclude each other. With 4 needed, 3 of colour 2 show the message and
    // 4 show the button; colour 5 has nothing above it and gets a message of its own, however many
    // there are.
    const bool canCombine = !isBest && material.getCNT() >= MateCreateView::needed;
    m_mateBtn->setVisible(canCombine);
    m_msg1Label->setVisible(!canCombine);
    m_msg1Label->setString(localText(isBest ? "121987" : "119078"));
    CCCommonUtils::setButtonTitle(m_mateBtn, localText("119028"));

    const int size = byScreen(100, 200);
    addOnGround(m_picNode, material.color, size,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                           CCLoadSpriteType::equipment));
}

void MaterialInfoView::onClickMateBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Holds the view until the end of the method: what the notice and the new panel set off could
    // otherwise release it before m_mateId is read and closeSelf is called.
    const KeepAlive keepAlive(this);
    post(EquipmentBagView::openedFromWorkshop, 0);
    // Mode 0 is for items, and the counts are without effect there.
    openPanel(MateCreateView::create(m_mateId, 0, 0, 0));
    closeSelf();
}

/*
 * Offers a few portraits in a grid and changes the player's picture to the chosen one. A tapped
 * cell posts its portrait's name; the cells use that notice to move the selection mark, and the
 * view uses it to remember the choice. Nothing is sent until the change button is pressed, which
 * then picks between a free change, a hint, the use of an item and the popup for getting one.
 */
#include "view/popup/settings/ChangePicView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "view/popup/items/UseToolView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

namespace
{
// Names without the extension, which setData adds. The grid shows them in this order.
const std::string portraits[] = {"g026", "g007", "g012", "g024"};
} // namespace

// A portrait

ChangePicCell* ChangePicCell::create(const std::string& portrait)
{
    return createWith<ChangePicCell>(&ChangePicCell::init, portrait);
}

bool ChangePicCell::init(const std::string& portrait)
{
    loadLayout(this, "ChangePicCell");
    // The layout has to be loaded first, as setData fills the nodes it binds.
    setData(portrait);
    observeOnStage(this, clicked, &ChangePicCell::clickHead, Missed::forget);
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

void ChangePicCell::setData(const std::string& portrait)
{
    m_portrait = portrait;
    m_head->removeAllChildren();
    m_picture = CCLoadSprite::createSprite(portrait + ".png");
    m_picture->setScale(0.7f);
    m_head->addChild(m_picture);
    // getPic is compared with the extension, while onChangeClick compares pic without it.
    m_selectNode->setVisible(portrait + ".png" == player().getPic());
}

bool ChangePicCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_selectNode, m_clickNode);
}

bool ChangePicCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_clickNode, touch) && isTouchUnclipped(this, touch);
}

void ChangePicCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved too far is scrolling, not choosing. The touch may begin anywhere in
    // m_clickNode but has to end on the picture itself.
    if (isTap(touch, 10) && isTouchInside(m_picture, touch))
        post(clicked, m_portrait);
}

void ChangePicCell::clickHead(RefObject* portrait)
{
    // The tapped cell hears its own notice too, so one comparison both sets its mark and clears
    // the others.
    m_selectNode->setVisible(textIn(portrait) == m_portrait);
}

// The view

ChangePicView* ChangePicView::create()
{
    return createWith<ChangePicView>(&ChangePicView::init);
}

bool ChangePicView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "ChangePicView", Director::shared()->getWinSize());
    m_titleText->setString(localText("105226"));
    CCCommonUtils::setButtonTitle(m_changeBtn, localText("confirm"));
    // The second function uses m_table itself, so cells can be made only once this assignment is
    // done; reloadData comes after it.
    m_table = ListView::in(
        m_listContainer, {150, 180}, [] { return std::size(portraits); },
        [this](int i) { return m_table->cell<ChangePicCell>(portraits[i]); });
    m_table->setColumns(4);
    m_table->setSpareRows(3);
    m_table->setTouchPriority(3);
    m_table->reloadData();
    observeOnStage(this, ChangePicCell::clicked, &ChangePicView::onPicClick, Missed::forget);
    closeBeside(this, m_viewBg, 0);
    return true;
}

bool ChangePicView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listContainer, m_titleText, m_changeBtn, m_viewBg);
}

ControlHandler ChangePicView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeClick", &ChangePicView::onChangeClick);
}

void ChangePicView::onPicClick(RefObject* portrait)
{
    m_selected = textIn(portrait);
}

void ChangePicView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The chosen portrait may be the stored one while a custom photo hides it, so this case comes
    // before the plain comparison, which would only give a hint. Without a choice no portrait is
    // requested. The popup closes in each case.
    if (!m_selected.empty() && m_selected == player().pic && player().isUseCustomPic())
        (new ChangePicCommand(m_selected))->sendAndRelease(); // his photo makes room, free of charge
    else if (m_selected == player().pic)
        hint("105228");
    else if (!m_selected.empty())
        take();
    closeSelf();
}

/** Who has no item for it buys one in the next popup, which knows the choice. */
void ChangePicView::take()
{
    auto* tools = ToolController::getInstance();
    if (tools->getToolInfoById(ItemId::portraitBrush).getCNT() > 0)
    {
        tools->useItemChnagePic(ItemId::portraitBrush, m_selected);
        return;
    }
    // The choice travels under "pic", so the next popup can finish the change after this one has
    // closed.
    ValueDict* params = ValueDict::create();
    params->set("pic", m_selected);
    openPanel(UseToolView::create("change.pic", params, ""));
}

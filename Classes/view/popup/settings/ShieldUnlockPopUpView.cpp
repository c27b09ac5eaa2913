/*
 * Lists the blocked players kept in GlobalData, one row for a player, with a button on the row to
 * unblock that player. The view builds the table, then shows the list if it is already loaded or
 * sends ChatLockInfoCommand to fetch it. The command's refreshed notification leads to
 * refreshView, which reloads the rows. A row's button only sends ChatUnLockCommand and leaves the
 * list itself untouched.
 */
#include "view/popup/settings/ShieldUnlockPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Net/command/ChatModerationCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"

// Returned by reference, so the table's callbacks see the current list at each call and not a copy
// from when the view was opened.
static ChatShieldInfo& blocked()
{
    return GlobalData::shared()->chatShieldInfo;
}

// A player

ShieldUnlockCellView* ShieldUnlockCellView::create(ShieldInfo* info)
{
    return createWith<ShieldUnlockCellView>(&ShieldUnlockCellView::init, info);
}

bool ShieldUnlockCellView::init(ShieldInfo* info)
{
    loadLayout(this, "ShieldUnlockCellBG");
    CCCommonUtils::setButtonTitle(m_unBlockBtn, localText("105315"));
    // Must exist before setData, which calls it for a player with a custom picture.
    m_headImgNode = ZVHeadImgNode::create();
    setData(info);
    return true;
}

// May be called again on the same row: the picture container is emptied first and both texts are
// overwritten, so nothing of the former player stays.
void ShieldUnlockCellView::setData(ShieldInfo* info)
{
    m_info = info;
    m_picContainer->removeAllChildren();
    // A pic of "g010" gives "g010.png", an empty one "g044.png". This portrait is added even when
    // a custom picture is then requested for the same container.
    Sprite* portrait = CCLoadSprite::createSprite((info->pic.empty() ? "g044" : info->pic) + ".png");
    portrait->setScale(0.8f);
    m_picContainer->addChild(portrait);
    if (CCCommonUtils::isUseCustomPic(info->picVer))
        m_headImgNode->initHeadImgUrl2(
            m_picContainer, CCCommonUtils::getCustomPicUrl(info->uid, info->picVer), 1, 87.2f, true);
    // With abbr "ABC" and name "Tom" the label reads "(ABC) Tom"; without an abbr it is the name
    // alone.
    m_nameText->setString(plainLine(info->abbr.empty() ? info->name : "(" + info->abbr + ") " + info->name));
    m_power->setString(CC_ITOA(info->power));
}

bool ShieldUnlockCellView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_unBlockBtn, m_nameText, m_picContainer, m_power);
}

ControlHandler ShieldUnlockCellView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUnBlockClick", &ShieldUnlockCellView::onUnBlockClick);
}

/** The row goes when the server agrees. */
void ShieldUnlockCellView::onUnBlockClick(RefObject* /*sender*/, unsigned /*event*/)
{
    (new ChatUnLockCommand(m_info->uuid))->sendAndRelease();
}

// The view

ShieldUnlockPopUpView* ShieldUnlockPopUpView::create()
{
    return createWith<ShieldUnlockPopUpView>(&ShieldUnlockPopUpView::init);
}

bool ShieldUnlockPopUpView::init()
{
    PopupBaseView::init();
    loadLayout(this, "ShieldUnLockView");
    setTitleName(localText("105315"));
    changeBGHeight(m_BG);
    constexpr float above = 91; // the title bar and some room
    // With a background height of 800 the list gets 800 - 91 - 10 = 699; the table is made
    // afterwards, in the container's final size.
    m_container->setContentSize({m_container->getContentSize().width, getBGHeight() - above - 10});
    // The second callback reads m_table when it is called, so no row may be asked for before
    // ListView::in has returned and the member is set.
    m_table = ListView::in(
        m_container, {365, 118}, [] { return blocked().shieldList->count(); },
        [this](int i) {
            return m_table->cell<ShieldUnlockCellView>(
                static_cast<ShieldInfo*>(blocked().shieldList->get(i)));
        });
    m_table->setTouchPriority(1);
    if (blocked().listLoaded)
        m_table->reloadData();
    else
        (new ChatLockInfoCommand)->sendAndRelease();
    // Observed in both cases, so a refresh that comes while a loaded list is on show reloads the
    // rows too.
    observeOnStage(this, ChatLockInfoCommand::refreshed, &ShieldUnlockPopUpView::refreshView);
    return true;
}

bool ShieldUnlockPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_closeBtn, m_container, m_BG);
}

ControlHandler ShieldUnlockPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseBtnClick", &ShieldUnlockPopUpView::onCloseBtnClick);
}

void ShieldUnlockPopUpView::refreshView(RefObject* /*object*/)
{
    m_table->reloadData();
}

void ShieldUnlockPopUpView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->goBackPopupView();
}

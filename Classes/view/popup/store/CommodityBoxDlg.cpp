/*
 * Offers a box at a price and plays its opening, while the buying is left to a function from the
 * opener. The opener creates the dialog, fills in price, texts, colour and icon, and then opens
 * it. The OK button starts a timed sequence that calls the function and later closes the dialog; a
 * tap beside the ground closes it directly.
 */
#include "view/popup/store/CommodityBoxDlg.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/QualityColor.h"
#include "view/shapes/Sheets.h"

CommodityBoxDlg* CommodityBoxDlg::create()
{
    return createWith<CommodityBoxDlg>(&CommodityBoxDlg::init);
}

bool CommodityBoxDlg::init()
{
    PopupBaseView::init();
    loadSheets({11, 8}); // the merchant below needs them, too, and releases them
    loadLayout(this, "CommodityBoxDlg", Director::shared()->getWinSize());
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool CommodityBoxDlg::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_goldNum, m_btnText, m_decText, m_sprBG, m_iconNode, m_effectNode, m_mainNode, m_colorBox1,
                 m_colorBox2);
}

ControlHandler CommodityBoxDlg::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &CommodityBoxDlg::keyPressedBtnOk);
}

void CommodityBoxDlg::setText(const std::string& btnText, const std::string& decText)
{
    m_btnText->setString(btnText);
    m_decText->setString(decText);
}

void CommodityBoxDlg::setGold(int gold)
{
    // Kept as a number beside the label, for keyPressedBtnOk to compare with the player's gold.
    m_boxGold = gold;
    m_goldNum->setString(CC_ITOA(gold));
}

void CommodityBoxDlg::addIcon(Node* node)
{
    // Emptied first, so a second call replaces the icon.
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(node);
}

void CommodityBoxDlg::setBoxColor(int value)
{
    m_colorBox1->setColor(strongColorOf(value));
    m_colorBox2->setColor(strongColorOf(value));
}

void CommodityBoxDlg::showBoxEffect()
{
    addParticles(m_effectNode, "MallBagUse_", 3);
}

void CommodityBoxDlg::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Both the rectangle and the touch are in the ground's own coordinates. On a ground of 400 by
    // 300 the point (410, 20) lies outside and closes the dialog.
    const Rect ground({}, m_sprBG->getContentSize());
    if (!ground.containsPoint(m_sprBG->convertTouchToNodeSpace(touch)))
        removeSelfView();
}

/** A second press buys nothing. */
void CommodityBoxDlg::keyPressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    if (std::exchange(m_isOpening, true))
        return;
    // Decides only on the show: with 100 gold a price of 100 plays it and 101 does not. The
    // sequence below runs in both cases, so the opener's function has to check the gold itself.
    if (m_boxGold <= player().gold)
    {
        playTimeline("reward");
        showBoxEffect();
    }
    // The function is called 0.2 seconds after the press, and the dialog closes 1.2 seconds after
    // that.
    runAction(Sequence::create(
        DelayTime::create(0.2f), VoidCallback::create(this, &CommodityBoxDlg::playYesCallFun),
        DelayTime::create(1.2f), VoidCallback::create(this, &CommodityBoxDlg::removeSelfView)));
}

void CommodityBoxDlg::playYesCallFun()
{
    // Calling an empty std::function would throw, and the opener need not have set one.
    if (m_yesCallFunc)
        m_yesCallFunc();
}

void CommodityBoxDlg::removeSelfView()
{
    closeSelf();
}

/*
 * Shows the friends who help against the titans as a list of bars, each comparing a friend's
 * attack with the total attack that the model holds. The popup copies the friends from the model
 * when it is built, and its table makes or refills a cell for a row from that copy. A touch
 * outside the background closes it.
 */
#include "view/titans/QBTitansFriendRankUI.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/PlayerTexts.h"
#include "view/titans/QBTitansModel.h"
#include "view/utils/ui/QBStringUtil.h"

// A friend

QBTitansFriendRankUICell* QBTitansFriendRankUICell::create(const QBTitansFriendVO& helper)
{
    return createWith<QBTitansFriendRankUICell>(&QBTitansFriendRankUICell::init, helper);
}

bool QBTitansFriendRankUICell::init(const QBTitansFriendVO& helper)
{
    // The layout comes first: loading it binds the members that setData() writes to.
    CCBLoadFile("titans/TitansView_01_cell", this, this);
    setData(helper);
    return true;
}

bool QBTitansFriendRankUICell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_timeTTF, m_progressTxt, m_progress, m_progressBG, m_pNodeImg);
}

void QBTitansFriendRankUICell::setData(const QBTitansFriendVO& helper)
{
    setBar(helper.getAttack(), QBTitansModel::shared()->getTotalAttack(false), helper.name, true, helper.pic);
}

/** A friend who is stronger than the player has a bar that is longer than its ground. */
void QBTitansFriendRankUICell::setBar(int value, int total, const std::string& name, bool show,
                                      const std::string& picture)
{
    m_timeTTF->setString(withoutMarkup(plainLine(name)));
    m_progressTxt->setString(QBStringUtil::format("%d/%d", value, total));
    // An attack of 30 against a total of 120 gives 0.25. A total below 1 gives an empty bar
    // instead of a division by zero.
    m_progress->setScaleX(total >= 1 ? static_cast<float>(static_cast<double>(value) / total) : 0);
    // The bar stands for all five parts here: they are switched together, so none of them should
    // be hidden or shown alone.
    if (m_progress->isVisible() != show)
        for (Node* part : partsOf(m_progress, m_progressBG, m_progressTxt, m_timeTTF, m_pNodeImg))
            part->setVisible(show);
    // Without a new picture the former portrait stays.
    if (picture.empty())
        return;
    // A cell can be filled again for another friend, so the old portrait has to go before the new
    // one is added.
    m_pNodeImg->removeAllChildren();
    Sprite* portrait = CCLoadSprite::createSprite(picture);
    portrait->setScale(0.5f);
    m_pNodeImg->addChild(portrait);
}

// The ranking

QBTitansFriendRankUI* QBTitansFriendRankUI::create()
{
    return createWith<QBTitansFriendRankUI>(&QBTitansFriendRankUI::init);
}

bool QBTitansFriendRankUI::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "titans/TitansView_01", Director::shared()->getWinSize());
    m_pLblTitle->setString(localText("161043"));
    // A copy, because the model clears and refills its own list when a reply brings friends; the
    // row indices stay valid for this one.
    m_friends = QBTitansModel::shared()->getFriends();
    m_table = ListView::in(
        m_pNodeList, {480, 80}, [this] { return m_friends.size(); },
        [this](int i) { return m_table->cell<QBTitansFriendRankUICell>(m_friends[i]); });
    // The rows are loaded only after m_table has been assigned, since the callback that makes a
    // cell goes through it.
    m_table->setTouchPriority(1);
    m_table->reloadData();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool QBTitansFriendRankUI::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_pLblTitle, m_pFireNodeLeft, m_pFireNodeRight, m_bg, m_pNodeList);
}

void QBTitansFriendRankUI::onEnter()
{
    PopupBaseView::onEnter();
    addParticles(m_pFireNodeLeft, "UiFire_", 3);
    addParticles(m_pFireNodeRight, "UiFire_", 3);
}

bool QBTitansFriendRankUI::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch on the background is not claimed here and leaves the popup open.
    if (isTouchInside(m_bg, touch))
        return false;
    closeSelf();
    return true;
}

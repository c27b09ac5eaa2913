/*
 * Lists the reinforcements in the player's city, with rows that unfold to show soldiers and a
 * button to send them home. The view requests the list, turns the answer into troop objects and
 * gives these to reusable cells. The cells change nothing themselves: they post the uuid, and the
 * view finds the troops, flips their open flag or removes them, and reloads. As that flag lies in
 * the troops object, it decides both the row's size and its content.
 */
#include "view/popup/alliance/YuanJunDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/EffectId.h"
#include "model/FunBuildInfo.h"
#include "view/popup/alliance/YuanJunSoldierCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
/** The soldiers stand two to a line. */
struct Measures
{
    Size closed;
    float line;
    float frame;  // of an open row: what it is higher than its lines
    float raised; // what its upper part lies above them
    float left;
    float right;
    int picture;
};

const Measures& measures()
{
    // The members follow the order of Measures: closed size, line, frame, raised, left, right,
    // picture.
    static constexpr Measures phone{{580, 125}, 110, 260, 140, 10, 330, 88};
    static constexpr Measures pad{{1440, 225}, 200, 325, 100, 20, 818, 190};
    return isHD() ? pad : phone;
}

int linesOf(const YuanJunInfo* troops)
{
    // Rounded up, so that an odd last soldier gets a line of its own: 5 soldiers take 3 lines.
    return (troops->getSoldiers()->count() + 1) / 2;
}
} // namespace

// A reinforcement

YuanJunDetailCell* YuanJunDetailCell::create(YuanJunInfo* troops)
{
    return createWith<YuanJunDetailCell>(&YuanJunDetailCell::init, troops);
}

Size YuanJunDetailCell::sizeFor(const YuanJunInfo* troops)
{
    // On a phone, an open row with 5 soldiers is 3 * 110 + 260 = 590 high, and a closed one 125.
    // It must agree with showSoldiers, which places the content by the same measures.
    const Measures& m = measures();
    return troops->getOpen() ? Size{m.closed.width, m.line * linesOf(troops) + m.frame} : m.closed;
}

bool YuanJunDetailCell::init(YuanJunInfo* troops)
{
    loadLayout(this, "YuanJunDetailCell");
    if (isHD())
        setContentSize(measures().closed);
    CCCommonUtils::setButtonTitle(m_sendHomeBtn, localText("115157"));
    setData(troops);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

// Also serves a reused cell, so it sets all that depends on the troops, including what the
// previous ones left behind.
void YuanJunDetailCell::setData(YuanJunInfo* troops)
{
    m_troops = troops;
    m_playerName->setString(withoutMarkup(plainLine(troops->getName())));
    m_powerTxt->setString(localText("115029", {CC_CMDITOA(troops->getPower())}));
    m_numTxt->setString(localText("115156", {CC_CMDITOA(troops->getNum())}));
    m_arrow->setRotation(troops->getOpen() ? 90 : 0);
    m_sendHomeBtn->setVisible(troops->getOpen() && troops->getSoldiers()->count() > 0);
    m_sendHomeBtn->setEnabled(true); // the row may have been another's, who has gone
    showSoldiers();
    showPicture();
}

void YuanJunDetailCell::showSoldiers()
{
    const Measures& m = measures();
    // Cells are measured from the bottom, so an open row lifts its upper part above the soldiers:
    // with 3 lines on a phone, to 330 + 140 = 470.
    const Point place{0, m_troops->getOpen() ? m.line * linesOf(m_troops) + m.raised : 0};
    m_moveNode->setPosition(place);
    m_soldierNode->setPosition(place);
    // Comes before the early return, so that a closed or reused row keeps no soldiers from before.
    m_soldierNode->removeAllChildren();
    if (!m_troops->getOpen())
        return;
    for (int i = 0; i < m_troops->getSoldiers()->count(); ++i)
    {
        Node* soldiers = YuanJunSoldierCell::create(CCCommonUtils::castDict(m_troops->getSoldiers()->get(i)));
        // Even indices stand on the left and odd ones on the right. Index 4 is in the third line,
        // at -330 on a phone, which is 140 above the row's bottom when the node is at 470.
        soldiers->setPosition(i % 2 ? m.right : m.left, -m.line * static_cast<float>(i / 2 + 1));
        m_soldierNode->addChild(soldiers);
    }
}

void YuanJunDetailCell::showPicture()
{
    m_icon->removeAllChildren();
    // Troops with generals show their own picture; the others show the icon of their main soldier.
    const std::string picture =
        m_troops->getGenerals()->count() > 0
            ? m_troops->getPic() + ".png"
            : CCCommonUtils::getPropById(m_troops->getMainSoldier(), "icon") + "_small.png";
    m_icon->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), measures().picture));
}

bool YuanJunDetailCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_icon, m_bg, m_clickNode, m_playerName, m_powerTxt, m_numTxt, m_arrow, m_sendHomeBtn,
                 m_soldierNode, m_moveNode);
}

ControlHandler YuanJunDetailCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSendHomeClick", &YuanJunDetailCell::onSendHomeClick);
}

bool YuanJunDetailCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second check turns away touches on a part of the row that the list has clipped.
    return isTouchInside(m_clickNode, touch) && isTouchUnclipped(this, touch);
}

void YuanJunDetailCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // The button may lie within the click area, and a tap on it must not fold the row as well.
    // While hidden it does not count.
    const bool isForButton = m_sendHomeBtn->isVisible() && isTouchInside(m_sendHomeBtn, touch);
    // A finger that moved 30 or more vertically was scrolling the list, not tapping.
    if (isTouchInside(m_clickNode, touch) && movedY(touch) < dragDistance && !isForButton)
        post(tapped, m_troops->getUuid());
}

void YuanJunDetailCell::onSendHomeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string uuid = m_troops->getUuid();
    m_sendHomeBtn->setEnabled(false);
    post(sentHome, uuid); // this row may be another's now
}

// The list

YuanJunDetailView* YuanJunDetailView::create()
{
    return createWith<YuanJunDetailView>(&YuanJunDetailView::init);
}

YuanJunDetailView::~YuanJunDetailView() = default;

bool YuanJunDetailView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "YuanJunDetailView");
    setTitleName(localText("108728"));
    useSheets(this, {204});
    // Off HD, the list and its background grow by the same whole number, so that they stay
    // aligned.
    if (!isHD())
    {
        const float extra = std::trunc(getExtendHeight());
        growDownward(m_infoList, extra);
        growDownward(m_viewBg, extra);
    }

    // The second function reads m_list, which is assigned only when this call returns. That works
    // because m_troops is still empty, so there is no cell to create yet.
    m_list = ListView::in(
        m_infoList, measures().closed, [this] { return m_troops.size(); },
        [this](int i) { return m_list->cell<YuanJunDetailCell>(m_troops[i]); });
    m_list->setCellSizes([this](int i) { return YuanJunDetailCell::sizeFor(m_troops[i]); });
    m_list->setTouchPriority(1);

    m_room = findRoom();
    m_numTxt->setString("0/" + std::to_string(m_room));
    m_tip->setString(localText("115173"));
    observeOnStage(this, YuanJunDetailCell::tapped, &YuanJunDetailView::cellClick);
    observeOnStage(this, YuanJunDetailCell::sentHome, &YuanJunDetailView::sendHome, Missed::forget);
    askForTroops(nullptr);
    return true;
}

// The places are the third parameter of the highest embassy plus an effect: 40 and 5 give 45.
// Without an embassy there are 0.
int YuanJunDetailView::findRoom()
{
    FunBuildController* buildings = FunBuildController::getInstance();
    const int key = buildings->getMaxLvBuildByType(FunBuildController::embassy);
    const FunBuildInfo* building = key > 0 ? buildings->getFunbuildById_2(key) : nullptr;
    return building ? static_cast<int>(static_cast<float>(building->para3) +
                                       CCCommonUtils::getEffectValueByNum(EffectId::reinforcementPlaces))
                    : 0;
}

bool YuanJunDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_viewBg, m_numTxt, m_infoList, m_tip);
}

// The argument is not used; it is there so that sendHome can name this method as its handler for a
// failed request.
void YuanJunDetailView::askForTroops(RefObject* /*result*/)
{
    request(this, new AllianceRallyListCommand()).then(&YuanJunDetailView::getServerData);
}

void YuanJunDetailView::getServerData(ValueDict* params)
{
    // The list is replaced as a whole, with new objects, so nothing set on the old ones carries
    // over.
    m_troops.clear();
    m_total = params->getInt("forces");
    m_numTxt->setString(CC_CMDITOA(m_total) + "/" + CC_CMDITOA(m_room));
    const ValueArray* list = params->getArray("list");
    for (ValueDict* entry : recordsOf(list))
    {
        m_troops.emplace_back(YuanJunInfo::create());
        m_troops.back()->parseInfo(entry);
    }
    // A missing list counts as an empty one.
    m_tip->setVisible(!list || list->count() == 0);
    m_list->reloadData();
}

// Gives null when the troops are no longer listed, as after a late notice, so callers must check.
YuanJunInfo* YuanJunDetailView::find(RefObject* uuid) const
{
    const std::string wanted = textIn(uuid);
    for (YuanJunInfo* troops : m_troops)
        if (troops->getUuid() == wanted)
            return troops;
    return nullptr;
}

void YuanJunDetailView::cellClick(RefObject* uuid)
{
    // Only the tapped row changes, so several may be open at once.
    if (YuanJunInfo* troops = find(uuid))
        troops->setOpen(!troops->getOpen());
    m_list->reloadInPlace();
}

/** Their row goes at once. After a refusal or a lost answer the server tells whether they are still there. */
void YuanJunDetailView::sendHome(RefObject* uuid)
{
    if (YuanJunInfo* troops = find(uuid))
    {
        // The request and the total take what they need from the troops before the erase, which
        // drops the list's hold on them.
        request(this, new YuanYunReturnCommand(troops->getUuid()))
            .orElse(&YuanJunDetailView::askForTroops)
            .send();
        m_total -= troops->getNum();
        m_troops.erase(std::ranges::find(m_troops, troops, &CCSafeObject<YuanJunInfo>::getObject));
    }
    // The total came from the server apart from the rows' own numbers, so the subtraction is kept
    // from going below 0.
    m_total = std::max(m_total, 0);
    m_numTxt->setString(std::to_string(m_total) + "/" + std::to_string(m_room));
    m_list->reloadInPlace();
}

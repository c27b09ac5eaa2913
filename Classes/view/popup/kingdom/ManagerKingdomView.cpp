/*
 * Fills the panel from which the king manages the kingdom, and sends his choice of favoured output
 * to the server. The sheets load first, then the layout, then whatever needs the bound members. On
 * entering the stage the panel asks for the officers, and the reply sets banner, name, buttons and
 * cool-down. The flags m_isBannerChanged and m_isPalaceChanged and the time m_coolDownEnd decide
 * what touches may still do. Notices from the views that make a change update the same fields
 * without a new request. A changed output closes the popups and moves the view to a field on the
 * map.
 */
#include "view/popup/kingdom/ManagerKingdomView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/files/JsonItem.h"
#include "model/PlayerInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/kingdom/CountryChooseFlagView.h"
#include "view/popup/kingdom/KingChangePalaceView.h"
#include "view/popup/kingdom/KingdomNameChangeView.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
using enum RewardController::RewardType;

CCSafeNotificationCenter* notices()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}
} // namespace

ManagerKingdomView* ManagerKingdomView::create()
{
    return createWith<ManagerKingdomView>(&ManagerKingdomView::init);
}

/** It hears of these while the panel that changes them has taken its place. */
ManagerKingdomView::ManagerKingdomView()
{
    notices()->addObserver(this, &ManagerKingdomView::refreshKingdomBanner, bannerChanged);
    notices()->addObserver(this, &ManagerKingdomView::refreshKingdomPalace, palaceChanged);
}

ManagerKingdomView::~ManagerKingdomView()
{
    // The centre was given a plain pointer to this object, so both names must be taken off before
    // it goes, or a later notice would call into freed memory.
    notices()->removeObserver(this, bannerChanged);
    notices()->removeObserver(this, palaceChanged);
}

bool ManagerKingdomView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    addBackground();
    // The sheets come before the layout that may draw from them. addLight comes after the layout
    // because it measures m_nameBtn, which is bound during loadPanel.
    useKingdomSheets();
    loadPanel("ManagerKingdomView");
    addLight();
    const int raise = byScreen(1050, 1800);
    addScroll({{m_officalsNode, raise}, {m_servantNode, raise}, {m_resNode, byScreen(1075, 1800)}},
              byScreen(1410, 3000));
    addCells(true);
    m_modifyBtn->setTouchPriority(3);
    m_changeBtn->setTouchPriority(3);
    showTexts();

    m_bannerAni->setVisible(false);
    m_nameBtn->setEnabled(false);
    // With -1 the test type >= 0 fails, which keeps m_modifyBtn shut until the reply or a tap
    // names a resource.
    refreshRes(-1);
    m_countryFlagNode->setVisible(CCCommonUtils::isShowFlagForChinese());
    // Swallow::no lets the buttons and the scroll get the same touches that this panel follows.
    touchesOnStage(this, 1, Swallow::no);
    // Heard on stage, unlike the two notices of the constructor: the view for the name is opened
    // with openPopup and not with openPanel.
    observeOnStage(this, nameChanged, &ManagerKingdomView::refreshKingdomName);
    return true;
}

// Holds the map's sheet for the panel when no map is shown. shownMap() is asked again at the end
// and not remembered: if the map has come up meanwhile, the sheet stays loaded for it.
void ManagerKingdomView::useKingdomSheets()
{
    constexpr int worldSheet = 2; // the map has it anyway
    useSheets(this, {208, 102, 307, 310});
    if (!shownMap())
        CCLoadSprite::doResourceByWorldIndex(worldSheet, true);
    Node* keeper = Node::create(); // it ends with the panel
    addChild(keeper);
    keeper->setCleanFunction(
        []
        {
            if (!shownMap())
                CCLoadSprite::doResourceByWorldIndex(worldSheet, false);
        });
}

// The light is a sibling of the button and not its child, so it doesn't inherit the button's
// scale. In HD the scale is multiplied in here: a button of 100 by 40 at scale 2 gets a light of
// 200 by 80.
void ManagerKingdomView::addLight()
{
    Size size = m_nameBtn->getContentSize();
    if (isHD())
        size = {size.width * m_nameBtn->getScaleX(), size.height * m_nameBtn->getScaleY()};
    m_lightNode = Node::create();
    m_lightNode->addChild(ButtonLightEffect::create(size));
    m_lightNode->setPosition(m_nameBtn->getPosition());
    m_lightNode->setVisible(false);
    if (Node* parent = m_nameBtn->getParent())
        parent->addChild(m_lightNode);
}

void ManagerKingdomView::showTexts()
{
    showKingdomName("");
    m_resTxt->setString(localText("110034"));
    CCCommonUtils::setButtonTitle(m_nameBtn, localText("110001"));
    CCCommonUtils::setButtonTitle(m_modifyBtn, localText("110035"));
    CCCommonUtils::setButtonTitle(m_changeBtn, localText("110091"));
}

bool ManagerKingdomView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base binds first, and a name it accepts isn't tried again here.
    return KingdomRulersView::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_resNode, m_flagNode, m_flagArea, m_resTxt, m_nameBtn, m_modifyBtn, m_woodBtn,
                        m_foodBtn, m_ironBtn, m_stoneBtn, m_changeBtn, m_bannerAni, m_palaceArea,
                        m_palaceNode, m_palaceAni, m_countryFlagNode);
}

ControlHandler ManagerKingdomView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeNameClick", &ManagerKingdomView::onChangeNameClick)
        .does("onResClick1", &ManagerKingdomView::onResClick1)
        .does("onResClick2", &ManagerKingdomView::onResClick2)
        .does("onResClick3", &ManagerKingdomView::onResClick3)
        .does("onResClick4", &ManagerKingdomView::onResClick4);
}

void ManagerKingdomView::onEnter()
{
    KingdomRulersView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    // Coming back to the stage asks anew, so the handling of the reply must bear being run
    // repeatedly.
    request(this, new KingdomOfficersCommand).then(&ManagerKingdomView::getOfficersData);
}

// What the server tells

void ManagerKingdomView::getOfficersData(ValueDict* reply)
{
    m_banner = reply->getText("banner");
    // m_coolDownEnd is still 0 or from an earlier reply here, so the state refreshRes gives
    // m_modifyBtn is provisional. checkResTime, called from takeKing, settles it.
    if (reply->read("resIndex", m_resource))
        refreshRes(m_resource);
    reply->read("thronePic", m_palace);
    refreshBanner();
    std::string kingdomName = reply->getText("kingdomName");
    // A kingdom without a name goes by its server: server 12 gives "#12".
    if (kingdomName.empty())
        kingdomName = "#" + std::to_string(player().serverId);
    // The lambda borrows the local kingdomName, so takeOfficers has to run it before it returns.
    takeOfficers(reply,
                 [&](OfficeInfo& office, const ValueDict* entry)
                 {
                     office.holderAbbr = entry->getText("abbr");
                     office.chBannerFlag = entry->getBool("chBannerFlag");
                     if (office.id == OfficeInfo::king)
                         takeKing(office, entry, kingdomName);
                 });
}

// Opens what the king may still change. The flags run opposite to what is shown: a set flag hides
// the animation or the light and disables the name button.
void ManagerKingdomView::takeKing(OfficeInfo& king, const ValueDict* entry, const std::string& kingdomName)
{
    m_isBannerChanged = king.chBannerFlag;
    m_bannerAni->setVisible(!m_isBannerChanged);
    m_isPalaceChanged = entry->getBool("chThronePicFlag");
    m_palaceAni->setVisible(!m_isPalaceChanged);
    m_nameBtn->setEnabled(!king.chNameFlag);
    m_lightNode->setVisible(!king.chNameFlag);
    showKing(king);
    // The name is kept in the record because KingdomNameChangeView is given this record and
    // refreshKingdomName reads the name back from it.
    king.kingdomName = kingdomName;
    showKingdomName(kingdomName);

    m_coolDownEnd = king.time;
    // A second reply would otherwise meet the timer of the first. The call with 0 shows the state
    // at once instead of a second later, and it follows schedule so that it can stop the timer
    // when the cool-down is already over.
    unschedule(&ManagerKingdomView::checkResTime);
    schedule(&ManagerKingdomView::checkResTime, 1);
    checkResTime(0);
    loadSheets({307});
    showPortrait(king.holderPic);
}

// An empty code gives UN, and TW and HK become CN if checkTaiWanFlag() holds; changeChinaFlag then
// has the last word on the picture's name. The old picture is removed first, since this runs again
// after a change.
void ManagerKingdomView::refreshBanner()
{
    std::string flag = m_banner.empty() ? "UN" : m_banner;
    if ((flag == "TW" || flag == "HK") && CCCommonUtils::checkTaiWanFlag())
        flag = "CN";
    m_flagNode->removeAllChildren();
    loadSheets({208});
    Sprite* picture = CCLoadSprite::createSprite(CCCommonUtils::changeChinaFlag(flag) + ".png");
    m_flagNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, 59, false));
}

// What the king has changed

void ManagerKingdomView::refreshKingdomName(RefObject* /*object*/)
{
    // Shut at once, without waiting for the next reply to bring chNameFlag.
    m_nameBtn->setEnabled(false);
    m_lightNode->setVisible(false);
    if (const OfficeInfo* king = getKing())
        showKingdomName(king->kingdomName);
}

void ManagerKingdomView::refreshKingdomBanner(RefObject* code)
{
    // A notice without a code changes nothing, so the banner can still be chosen.
    if (!code)
        return;
    m_banner = textIn(code);
    refreshBanner();
    m_isBannerChanged = true;
    m_bannerAni->setVisible(false);
}

void ManagerKingdomView::refreshKingdomPalace(RefObject* id)
{
    if (!id)
        return;
    // The id isn't drawn here; ccTouchEnded hands it to KingChangePalaceView.
    m_palace = textIn(id);
    m_isPalaceChanged = true;
    m_palaceAni->setVisible(false);
}

// Touches

void ManagerKingdomView::highlightUnder(Touch* touch)
{
    if (m_modifyBtn->isEnabled() && isTouchInside(m_modifyBtn, touch))
        m_modifyBtn->setHighlighted(true);
    if (isTouchInside(m_changeBtn, touch))
        m_changeBtn->setHighlighted(true);
}

bool ManagerKingdomView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    highlightUnder(touch);
    return true;
}

void ManagerKingdomView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    highlightUnder(touch);
}

// A release does one thing at most: the areas are asked in order and the first match wins. A
// banner or palace already changed drops out, and the touch is tried on the areas after it. Both
// flags start as true, so neither chooser opens before the reply.
void ManagerKingdomView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const bool isOnModify = m_modifyBtn->isEnabled() && isTouchInside(m_modifyBtn, touch);
    if (isOnModify)
        m_modifyBtn->setHighlighted(false);
    m_changeBtn->setHighlighted(false);

    if (isTouchInside(m_giftArea, touch))
        openGifts();
    else if (!m_isBannerChanged && isTouchInside(m_flagArea, touch) && CCCommonUtils::isShowFlagForChinese())
        openPanel(CountryChooseFlagView::create());
    else if (!m_isPalaceChanged && isTouchInside(m_palaceArea, touch))
        openPanel(KingChangePalaceView::create(m_palace));
    else if (isTouchInside(m_scNode, touch))
    {
        // Counts as a tap below 30 in both directions. A drag of 40 that ends on the button is
        // taken for scrolling and sends nothing.
        if (isOnModify && movedX(touch) < 30 && movedY(touch) < 30)
            onModifyResClick();
    }
    else if (isTouchInside(m_kingNode, touch))
        openKingsOffice();
}

void ManagerKingdomView::onChangeNameClick(RefObject* /*sender*/, unsigned /*event*/)
{
    OfficeInfo* king = getKing();
    // The view for the name needs the king's record to work on, and getKing() can give null.
    if (!YesNoDialog::refuseAbroad() && king)
        openPopup(KingdomNameChangeView::create(king));
}

// The four resource buttons just mark a choice; onModifyResClick sends it. The numbers follow the
// layout's selectors: 1 wood, 2 food, 3 iron, 4 stone.
void ManagerKingdomView::onResClick1(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onResClick1");
    refreshRes(wood);
}

void ManagerKingdomView::onResClick2(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onResClick2");
    refreshRes(food);
}

void ManagerKingdomView::onResClick3(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onResClick3");
    refreshRes(iron);
}

void ManagerKingdomView::onResClick4(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onResClick4");
    refreshRes(stone);
}

// The output

double ManagerKingdomView::secondsOfCoolDown() const
{
    // Both times are in milliseconds: an end at 90000 with the clock at 30000 leaves 60. Past the
    // end the result is negative.
    return (m_coolDownEnd - WorldController::getInstance()->getTime()) / 1000;
}

/** The disabled button is the chosen one. */
void ManagerKingdomView::refreshRes(int type)
{
    m_woodBtn->setEnabled(type != wood);
    m_stoneBtn->setEnabled(type != stone);
    m_ironBtn->setEnabled(type != iron);
    m_foodBtn->setEnabled(type != food);
    // A type outside this range still sets the buttons but leaves the last choice in m_resource.
    if (type >= wood && type <= food)
        m_resource = type;
    m_modifyBtn->setEnabled(type >= 0 && secondsOfCoolDown() < 0);
}

void ManagerKingdomView::checkResTime(float /*seconds*/)
{
    const double left = secondsOfCoolDown();
    m_modifyBtn->setEnabled(left <= 0);
    if (left > 0)
        CCCommonUtils::setButtonTitle(m_modifyBtn, CC_SECTOA(static_cast<int>(left)));
    else
        unschedule(&ManagerKingdomView::checkResTime);
}

void ManagerKingdomView::onModifyResClick()
{
    // checkResTime opens the button by the clock alone, so a tap can come while no resource is
    // chosen and m_resource is still -1.
    if (YesNoDialog::refuseAbroad() || m_resource < 0)
        return;
    auto* command = new KingdomExecCommand;
    command->putParam("type", KingdomExecCommand::changeOutput);
    command->putParam("resType", m_resource);
    request(this, command)
        .locks(m_modifyBtn)
        .waitOnScreen()
        .then(&ManagerKingdomView::modifyOutputResSuccess);
}

/** New fields have appeared: the map shows the last of them. */
void ManagerKingdomView::modifyOutputResSuccess(ValueDict* reply)
{
    LOG_INFO("modifyOutputResSuccess");
    WorldController* world = WorldController::getInstance();
    // The home city is the goal if the reply has no points or an empty list. Otherwise the loop
    // overwrites it: fields 10, 25 and 31 lead to 31.
    int index = static_cast<int>(WorldController::getIndexByPoint(world->selfCityPoint));
    if (reply->has("points"))
    {
        const JsonRoot points = JsonItem::parse(reply->getText("points"));
        if (!points)
            return;
        for (int i = 0; i < JsonItem::getSize(points); ++i)
        {
            const JsonItem* field = JsonItem::getItem(points, i);
            index = JsonItem::getInt(field, "i");
            LOG_INFO("index=%d  type=%d", index, JsonItem::getInt(field, "t"));
        }
    }
    world->freshResourceTile = index;
    // This takes the present panel away too, so the lines after it use locals and no members. Keep
    // it that way.
    PopupViewController::getInstance()->removeAllPopupView();
    if (WorldMapView* map = shownMap())
    {
        map->gotoHomeTile(WorldController::getPointByIndex(index), true);
        map->playFreshResAni(index);
    }
    else
    {
        goToTile(index);
    }
}

/*
 * Fills the profile popup of one player, whose record is either the own one in GlobalData or the
 * one kept in m_info. init loads the layout, which binds the nodes, then measures the list, writes
 * the head and subscribes to the events that change it. The rows of the list come later: for the
 * own player once the power request is answered or has failed, for another one on a short timer.
 * Many methods ask isOwn() or player(), so m_info has to be settled before they run. Taps open
 * further panels, and the last methods serve the areas in m_areas to a table.
 */
#include "view/popup/lord/RoleInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Ext/ScalarIn.h"
#include "Net/LogInData.h"
#include "Net/NetResult.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/ProfileCommands.h"
#include "controller/AchievementController.h"
#include "controller/ChatController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/SoundController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "scene/battle/BattleManager.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/achievement/AchievementNewView.h"
#include "view/popup/achievement/MedalLook.h"
#include "view/popup/achievement/MedalNewView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/kingdom/CheckKingdomView.h"
#include "view/popup/lord/AttSiteCell.h"
#include "view/popup/lord/ChangePicPopupView.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/lord/QJSupermanTip.h"
#include "view/popup/settings/ChangeNickNameView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
// Width in layout units to which a portrait is scaled, whatever the size of its picture.
constexpr float headSize = 109;
// A finger that moved further than this was scrolling the list and opens nothing.
constexpr int tapDistance = 10;
constexpr int celebrity = 11; // a "gmFlag"

PlayerInfo& ownPlayer()
{
    return GlobalData::shared()->playerInfo;
}
} // namespace

RoleInfoView* RoleInfoView::create(PlayerInfo* player, int /*unused*/, const std::string& achievePercent,
                                   const std::string& medalCount, const std::string& medalId)
{
    return createWith<RoleInfoView>(&RoleInfoView::init, player, achievePercent, medalCount, medalId);
}

void RoleInfoView::setMedals(ValueArray* medals)
{
    m_medals = medals;
}

void RoleInfoView::createInfoByUid(const std::string& uid)
{
    GeneralsPopupView::createInfoByUid(uid);
}

PlayerInfo& RoleInfoView::player() const
{
    // The result is the live record, not a copy, so an update made through it on the own profile
    // changes GlobalData itself.
    return m_info ? *m_info : ownPlayer();
}

bool RoleInfoView::init(PlayerInfo* player, const std::string& achievePercent, const std::string& medalCount,
                        const std::string& medalId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // Compared by uid and not by address, so a separate record of the own player also leaves
    // m_info empty and the profile shows the one in GlobalData. Everything below that asks isOwn()
    // depends on this.
    if (player->uid != ownPlayer().uid)
        m_info = player;
    m_achievePercent = achievePercent;
    m_medalCount = medalCount;
    m_shownMedalId = isOwn() ? GlobalData::shared()->medalId : medalId;
    m_medalIconName = AchievementController::getInstance()->getMedalIconName(m_shownMedalId, 0);

    useSheets(this, {7, 305, 503, 5, 11});
    const bool isOnMap = shownMap();
    // Loaded only when the map isn't shown. The release is hung on m_infoList under the same
    // isOnMap, read once, so that loading and releasing stay paired even if the scene changes
    // meanwhile; it has to wait for the layout, which provides m_infoList.
    if (!isOnMap)
        CCLoadSprite::doResourceByWorldIndex(2, true);
    setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setComPanelRedBack(this);
    CCBLoadFile("RoleInfoView", this, this);
    setTitleName(localText("105000"));
    if (!isOnMap)
        m_infoList->setCleanFunction([] { CCLoadSprite::doResourceByWorldIndex(2, false); });
    GameController::getInstance()->showWaitInterface();

    // The order matters. showPlayer gives the alliance button its usual title, which
    // showAllianceButton replaces for a player without an alliance, and showBadges looks at
    // whether m_nameSpr is visible, so that must be decided before it.
    placeParts();
    showPlayer();
    showPortrait();
    showAllianceButton();
    m_changPicSpr->setVisible(isOwn());
    m_nameSpr->setVisible(isOwn());
    showBadges();

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, "msg_change_player_pic", &RoleInfoView::onChangePic);
    observeOnStage(this, ChangeNickNameCommand::renamed, &RoleInfoView::updatePlayerName);
    observeOnStage(this, LogInData::renewed, &RoleInfoView::onDataRenewed);
    observeOnStage(this, ChangePicPopupView::removed, &RoleInfoView::enableScroll);
    observeOnStage(this, supermanDesGetCommand::arrived, &RoleInfoView::onShowSuperManTip, Missed::forget);
    // The own power is asked for first, and both outcomes lead to updatePlayerInfo, so the list is
    // filled even when the request fails. Another player's record came with create and needs no
    // request here.
    if (isOwn())
        request(this, new GetPowerInfoCommand)
            .orElse(&RoleInfoView::updatePlayerInfo)
            .then(&RoleInfoView::updatePlayerInfo);
    else
        schedule(&RoleInfoView::startInitPlayerStats, 0.01f);
    return true;
}

void RoleInfoView::placeParts()
{
    m_container->setPositionY(Director::shared()->getWinSize().height);
    const Size frame = m_infoList->getContentSize();
    const float width = std::trunc(frame.width);
    // Whole units only: a frame 600.7 high with an extension of 99.9 gives 600 + 99 = 699. The own
    // profile gets a taller list, which is also moved up by 70.
    float height = std::trunc(frame.height) + std::trunc(getExtendHeight());
    if (isOwn())
    {
        height += byScreen(70, 143);
        m_infoList->moveBy(0, 70);
    }
    m_infoList->setContentSize({width, height});
    m_scrollView = scrollIn(m_infoList);
    m_midNode->setPositionY(byScreen(-125, -135.2f));
    m_medalNode->setPositionY(-200); // until the list takes it over

    // The content holds the rows 0 to lastRow() and 8 units to spare. With a last row of 20 and
    // cells of 44 that makes 21 * 44 + 8 = 932. In a list 700 high the offset is then 700 - 932 =
    // -232, which shows the top of the content first, since y grows upwards.
    m_cellHeight = byScreen(44, 82);
    const float content = m_cellHeight * static_cast<float>(lastRow() + 1) + 8;
    m_scrollView->setContentSize({byScreen(640.f, 1536.f), content});
    m_scrollView->setContentOffset({0, height - content});
}

void RoleInfoView::showPlayer()
{
    const PlayerInfo& info = player();
    // Goes before the visibility is set, as both depend on m_medalIconName: without an icon name
    // the whole medal node is hidden, and addMedalParticle then does nothing either.
    showMedal();
    m_medalNode->setVisible(!m_medalIconName.empty());

    m_otherNode->setVisible(!isOwn());
    // An alliance's short name goes in front in brackets, as in "(ABC)Name"; without an alliance
    // the name stands alone.
    m_nameTxt->setString((info.isInAlliance() ? "(" + info.allianceInfo.abbr + ")" : "") + info.name);
    int server = info.serverId;
    // The own texts given to create are replaced by current ones. "%.f" leaves no decimals: a
    // progress of 0.456 becomes 45.6 and is shown as 46%. During a cross-kingdom fight the server
    // shown is the one in crossFightSrcServerId instead of serverId.
    if (isOwn())
    {
        AchievementController* achievements = AchievementController::getInstance();
        m_achievePercent = CCCommonUtils::format("%.f", achievements->getAchieveProgress() * 100);
        m_medalCount = std::to_string(achievements->getMedalComCnt());
        if (GlobalData::shared()->crossKingdomFight)
            server = info.crossFightSrcServerId;
    }
    m_achieveTTF->setString(localText("137409") + m_achievePercent + "%");
    m_medalTTF->setString(localText("137410") + m_medalCount);
    m_serverTxt->setString(CCCommonUtils::isServerCrossOpen() ? localText("108755") + std::to_string(server)
                                                              : "");
    // Must follow the setting of the name, as it measures the finished text.
    layOutName();
    m_btnBattle->setVisible(false);
    showNumbers();
    CCCommonUtils::setButtonTitle(m_btnAlliance, localText("102161"));
    CCCommonUtils::setButtonTitle(m_msgBtn, localText("105308"));
}

void RoleInfoView::showMedal()
{
    const AchievementController* achievements = AchievementController::getInstance();
    const auto& medals = isOwn() ? achievements->m_myMedalMap : achievements->m_otherMedalMap;
    // The level for the stars comes from the shown player's own map, and a medal that isn't in it
    // counts as level 0. The title is looked up in m_myMedalMap for everyone; if the id isn't
    // there, the label keeps its text.
    const auto medal = medals.find(m_shownMedalId);
    if (const auto known = achievements->m_myMedalMap.find(m_shownMedalId);
        known != achievements->m_myMedalMap.end())
        m_medalTitleTTF->setString(known->second.name);
    if (!m_medalIconName.empty())
    {
        m_medalIconName = medalFrame(m_medalIconName);
        m_medalIcon->setDisplayFrame(CCLoadSprite::loadResource(m_medalIconName));
    }
    showMedalStars(m_starNode, m_speStarNode, m_speStarTTF, medal == medals.end() ? 0 : medal->second.level);
}

void RoleInfoView::addMedalParticle(const std::string& medalId)
{
    if (!m_medalNode->isVisible())
        return;
    // The view can enter the stage more than once, so the old particles go first instead of piling
    // up.
    m_particleNode->removeAllChildren();
    addMedalParticles(m_particleNode, medalId, 1.2f);
}

double RoleInfoView::totalPower() const
{
    // The own power is worked out by getTotalPower, while another player's is the figure in his
    // record.
    return isOwn() ? ownPlayer().getTotalPower() : player().power;
}

void RoleInfoView::showNumbers()
{
    const PlayerInfo& info = player();
    m_levelTxt->setString(localText("102203") + ":" + std::to_string(info.level));
    m_powerTxt->setString(localText("102163") + ": " +
                          CC_CMDITOAL(static_cast<long>(integerOf(totalPower()))));
    m_killTxt->setString(localText("105001") + ": " + CC_CMDITOA(info.armyKill));
}

/** The marks stand behind the name, however long it is. */
void RoleInfoView::layOutName()
{
    // Takes the scaled width of the text. A name 200 wide at scale 0.5 and x 50 takes 100, so
    // m_nameSpr goes to 50 + 100 + 20 = 170. If that mark is 40 wide at scale 1, m_renzhengSp goes
    // to 210 and 5 lower, and the touch area becomes 100 + 40 + 20 = 160 wide. Call it again after
    // each change of the name.
    const Size text = m_nameTxt->getContentSize();
    const float width = text.width * m_nameTxt->getScaleX();
    m_nameSpr->setPositionX(m_nameTxt->getPositionX() + width + 20);
    const float markWidth = m_nameSpr->getContentSize().width;
    m_renzhengSp->setPosition(m_nameSpr->getPosition() + Point(markWidth * m_nameSpr->getScaleX(), -5));
    m_nameTouchNode->setContentSize({width + markWidth + 20, text.height * m_nameTxt->getScaleY()});
}

void RoleInfoView::showPortrait()
{
    // May be called repeatedly, so the former picture is removed first. The picture from getPic is
    // added in either case, and a custom one is requested into the same node after it.
    // m_headImgNode is created once and used again on later calls.
    m_head->removeAllChildren();
    const PlayerInfo& info = player();
    Sprite* portrait = CCLoadSprite::createSprite(info.getPic());
    portrait->setScale(headSize / portrait->getContentSize().width);
    // A picture 218 wide gets the scale 0.5; the height follows, so the proportions stay.
    m_head->addChild(portrait);
    if (!m_headImgNode)
        m_headImgNode = ZVHeadImgNode::create();
    if (info.isUseCustomPic())
        m_headImgNode->initHeadImgUrl2(m_head, info.getCustomPicUrl(), 1, headSize, true);
}

/** Whether the own player may ask this one into his alliance, who has none. */
bool RoleInfoView::canInvite() const
{
    const PlayerInfo& own = ownPlayer();
    // A rank of 3 or more is needed. Without an own alliance the answer is no, whatever rank the
    // record holds.
    return own.isInAlliance() && own.allianceInfo.rank > 2;
}

void RoleInfoView::showAllianceButton()
{
    const PlayerInfo& own = ownPlayer();
    const PlayerInfo& info = player();
    // Away from the own server the button is off for everybody. Otherwise it shows the alliance of
    // a player who has one, and turns into an invitation for one who hasn't. On the own profile
    // without an alliance canInvite() is false, so nobody can invite himself.
    if (!own.isInSelfServer())
    {
        m_btnAlliance->setEnabled(false);
    }
    else if (info.isInAlliance())
    {
        m_btnAlliance->setEnabled(true);
    }
    else
    {
        CCCommonUtils::setButtonTitle(m_btnAlliance, localText("115178"));
        m_btnAlliance->setEnabled(canInvite());
    }
    // Overrules the cases above: a player without an alliance can be invited only from the same
    // server, even by a high rank.
    if (!info.isInAlliance() && info.serverId != own.serverId)
        m_btnAlliance->setEnabled(false);
}

void RoleInfoView::showBadges()
{
    const PlayerInfo& info = player();
    m_flgNode->setVisible(!info.officer.empty());
    if (!info.officer.empty())
        CCCommonUtils::setButtonSprite(m_flgBtn,
                                       (CCCommonUtils::getPropById(info.officer, "icon") + ".png").c_str());

    // The mark needs both the flag in the player's record and the server's switch.
    const bool isCelebrity = info.gmFlag == celebrity && GlobalData::shared()->hdServerSwitch;
    m_renzhengSp->setVisible(isCelebrity);
    // layOutName has put the mark behind m_nameSpr. Where that one is hidden, as on another
    // player's profile, this moves the mark back into the gap, so that it follows the name
    // directly.
    if (isCelebrity && !m_nameSpr->isVisible())
        m_renzhengSp->setPosition(m_nameSpr->getPosition() + Point(-20, -5));
}

bool RoleInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewNode, m_head, m_otherNode, m_nameTxt, m_powerTxt, m_killTxt, m_serverTxt,
                 m_midNode, m_levelTxt, m_btnAlliance, m_msgBtn, m_heroBtn, m_btnBattle, m_picBtn,
                 m_nameTouchNode, m_nameSpr, m_changPicSpr, m_achieveTTF, m_medalTTF, m_medalIcon,
                 m_medalNode, m_medalTitleTTF, m_particleNode, m_starNode, m_speStarNode, m_speStarTTF,
                 m_renzhengSp, m_tipNode, m_desName, m_desLabel, m_medalUpNode, m_flgNode, m_flgBtn,
                 m_superManTipNode, m_container);
}

ControlHandler RoleInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are the names the layout asks for, so they have to change together with it.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onAllianceClick", &RoleInfoView::onAllianceClick)
        .does("onMessageClick", &RoleInfoView::onMessageClick)
        .does("onBattle", &RoleInfoView::onBattle)
        .does("onClickPicBtn", &RoleInfoView::onClickPicBtn)
        .does("onFlgBtnPressed", &RoleInfoView::onFlgBtnPressed);
}

void RoleInfoView::onEnter()
{
    PopupBaseView::onEnter();
    // Paired with the release in onExit, so each entry to the stage loads once and each exit
    // releases once.
    CCLoadSprite::doResourceByCommonIndex(503, true);
    if (isOwn() && !GlobalData::shared()->medalId.empty())
    {
        // The player may have picked another one meanwhile.
        m_shownMedalId = GlobalData::shared()->medalId;
        m_medalIconName = AchievementController::getInstance()->getMedalIconName(m_shownMedalId, 0);
        showMedal();
        addMedalParticle(m_shownMedalId);
    }
    hideTipNode();
    // Draws the portrait anew on each entry, in case it changed while the view was off the stage.
    onChangePic(nullptr);
}

void RoleInfoView::onExit()
{
    CCLoadSprite::doResourceByCommonIndex(503, false);
    GameController::getInstance()->removeWaitInterface(); // left before the numbers came
    PopupBaseView::onExit();
}

// What changes meanwhile

void RoleInfoView::updatePlayerInfo(RefObject* result)
{
    // Either cast may give null, on a failure for instance. The record is then left alone, and the
    // view goes on with the numbers it already has.
    auto* reply = dynamic_cast<NetResult*>(result);
    auto* params = reply ? dynamic_cast<ValueDict*>(reply->getData()) : nullptr;
    if (params && reply->getErrorCode() == NetResult::success)
        player().updateInfo(params);
    showNumbers();
    m_changPicSpr->setVisible(true);
    m_nameSpr->setVisible(true);
    // Rows from an earlier answer would otherwise stay beneath the new ones.
    m_scrollView->removeAllChildren();
    schedule(&RoleInfoView::startInitPlayerStats, 0.01f);
}

void RoleInfoView::onChangePic(RefObject* /*unused*/)
{
    showPortrait();
}

void RoleInfoView::updatePlayerName(RefObject* /*unused*/)
{
    if (!isOwn())
        return;
    m_nameTxt->setString(ownPlayer().name);
    layOutName();
}

/** A name or a portrait may have been paid for, and the answer lost. */
void RoleInfoView::onDataRenewed(RefObject* /*nothing*/)
{
    if (!isOwn())
        return;
    showPlayer();
    showPortrait();
}

void RoleInfoView::enableScroll(RefObject* /*unused*/)
{
    m_scrollView->setTouchEnabled(true);
}

void RoleInfoView::onShowSuperManTip(RefObject* text)
{
    // The answer is announced to every listening view, so m_isAskingDes, set for the request sent
    // from ccTouchEnded, tells whether this one asked.
    if (!m_isAskingDes) // it is another player's
        return;
    const std::string description = textIn(text);
    // A text adds 1 to the type, so each of the two "empty" values in QJSupermanTip must be
    // followed directly by its counterpart with a text.
    const int type = (isOwn() ? QJSupermanTip::ownEmpty : QJSupermanTip::othersEmpty) + !description.empty();
    m_superManTipNode->addChild(QJSupermanTip::create(type, description));
}

// Touches

bool RoleInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Without a yes here the end of the touch wouldn't be delivered. The touch isn't swallowed, so
    // the list and the buttons still get theirs.
    return true;
}

void RoleInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The medal is checked first, and a touch that ends on it goes no further, even when it was a
    // drag.
    if (m_medalNode->isVisible() && isTouchInside(m_medalIcon, touch))
    {
        if (movedDistance(touch) > tapDistance)
            return;
        if (isOwn())
        {
            openPanel(AchievementNewView::create(1));
            return;
        }
        GameController::callQMApi("action=clickFriendMedal");
        // The controller gets the medals before the panel is created. Without a call to setMedals
        // there is nothing to hand over, and the panel opens all the same.
        if (m_medals)
            AchievementController::getInstance()->getOtherMedalInfo(m_medals);
        openPanel(MedalNewView::create());
        return;
    }
    // One tip at a time: no new request while a tip is on screen or an answer is awaited.
    if (m_renzhengSp->isVisible() && isTouchInside(m_renzhengSp, touch) &&
        m_superManTipNode->getChildrenCount() == 0 && !m_isAskingDes)
    {
        request(this, new supermanDesGetCommand(player().uid, player().serverId)).sets(m_isAskingDes).send();
        return;
    }
    if (isOwn() && (isTouchInside(m_nameTouchNode, touch) || isTouchInside(m_nameSpr, touch)) &&
        isTap(touch, tapDistance))
    {
        SoundController::sharedSound()->playEffects("ui_confirm");
        openPopup(ChangeNickNameView::create());
    }
}

void RoleInfoView::onAllianceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const PlayerInfo& own = ownPlayer();
    PlayerInfo& info = player();
    // A shared alliance opens in the full view for members. The invitation doesn't compare servers
    // itself; showAllianceButton has switched the button off for a player without an alliance on
    // another server.
    if (own.isInAlliance() && info.allianceInfo.uid == own.allianceInfo.uid)
        openAlliance(AllianceInfoView::create(&AllianceInfo::own()));
    else if (own.isInSelfServer() && !info.isInAlliance() && canInvite())
        request(this, new InvitesAllianceCommand(info.uid)).then(&RoleInfoView::inviteFunc);
    else
        openAlliance(CheckAllianceInfoView::create(&info.allianceInfo));
}

/** The alliance's record is a part of the player's, which may be gone with this view before the panel is. */
void RoleInfoView::openAlliance(PopupBaseView* panel)
{
    // On the own profile m_info is empty and nothing needs to be kept, as that record belongs to
    // GlobalData.
    if (panel)
        panel->setUserObject(m_info);
    openPanel(panel);
}

void RoleInfoView::inviteFunc(ValueDict* /*params*/)
{
    const std::string& name = player().name;
    // Reached only when the invitation went through. The chat gets the finished text in the
    // sender's language and also the text's id with the name as its parameter.
    const std::string message = localText("115182", {name}) + "  (" + localText("115181") + ")";
    ValueArray* names = ValueArray::create();
    names->add(name);
    ChatController::getInstance()->sendCountryChat(message.c_str(), 2, 2, "", "115182", names);
    CCCommonUtils::flyHint("", "", localText("115259"), 2);
}

void RoleInfoView::onMessageClick(RefObject* /*sender*/, unsigned /*event*/)
{
    MailController::getInstance()->openMailDialogViewFirst(player().name, player().uid, "", 0);
}

void RoleInfoView::onBattle(RefObject* /*sender*/, unsigned /*event*/)
{
    BattleManager::shared()->requestBattleInfo(1, 0, 0);
}

void RoleInfoView::onClickPicBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!isOwn())
        return;
    // The list stays still under the popup until enableScroll hears that the popup was removed.
    m_scrollView->setTouchEnabled(false);
    openPopup(ChangePicPopupView::create());
}

void RoleInfoView::onFlgBtnPressed(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFlgBtnPressed");
    openPanel(CheckKingdomView::create(0));
}

// Areas as cells

int RoleInfoView::numberOfCellsInTableView(TableView* /*table*/)
{
    return static_cast<int>(m_areas.size());
}

Size RoleInfoView::cellSizeForTable(TableView* /*table*/)
{
    return {640, 360};
}

Size RoleInfoView::tableCellSizeForIndex(TableView* /*table*/, int index)
{
    if (index >= std::ssize(m_areas))
        return {};
    // Each row of an area takes 120 and the area itself another 100, so three rows make 3 * 120 +
    // 100 = 460. An index past the end gets an empty size, to match the null cell in
    // tableCellAtIndex.
    return {640, static_cast<float>(AttSiteCell::rowsOf(m_areas[index])) * 120 + 100};
}

TableViewCell* RoleInfoView::tableCellAtIndex(TableView* table, int index)
{
    if (index >= std::ssize(m_areas))
        return nullptr;
    // A cell that scrolled out is filled again with the new area; one is created only when there
    // is none to reuse.
    auto* cell = dynamic_cast<AttSiteCell*>(table->dequeueCell());
    if (!cell)
        return AttSiteCell::create(m_areas[index], &player());
    cell->setData(m_areas[index], &player());
    return cell;
}

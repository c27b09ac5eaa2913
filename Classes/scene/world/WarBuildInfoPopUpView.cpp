/*
 * Shows who holds a throne or another contested building, the time until its war starts or ends,
 * and two lists in place of that: past fights and past kings. getData asks for the holder,
 * dataBack fills the information page, and update counts down and asks again when the time has run
 * out. showTab switches pages and fetches a list only while it is empty; ccTouchEnded fetches more
 * when the list is pulled. One table serves both lists, so a reply for a page that is not on show
 * is stored without redrawing it.
 */
#include "scene/world/WarBuildInfoPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/EventCommands.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
// A reply with fewer than this is taken for the last.
constexpr int fightsInPage = 40;

// Lets the player see garrisons and losses that are otherwise kept to the side concerned.
bool isGameMaster()
{
    return player().gmFlag == 1;
}

/** One of the two in a fight. */
struct Side
{
    // A side is the player's when it is he himself, by name, or his alliance, by id. He must be in
    // an alliance for the second test, so that two empty ids don't count as a match.
    explicit Side(const JsonItem* side)
        : name(JsonItem::getText(side, "name")),
          label(nameWithAlliance(JsonItem::getText(side, "abbr"), name)),
          isOwn(name == player().name || (player().isInAlliance() &&
                                          player().allianceInfo.uid == JsonItem::getText(side, "allianceId")))
    {
    }

    // Must stay the first member: members are initialised in the order of their declaration, and
    // the other two are made from it.
    std::string name;
    std::string label;
    bool isOwn;
};

void addPicture(const Bound<Node>& holder, const std::string& frame, float scale = 1)
{
    Sprite* picture = CCLoadSprite::createSprite(frame);
    picture->setScale(scale);
    holder->addChild(picture);
}
} // namespace

WarBuildInfoPopUpView::WarBuildInfoPopUpView(const WorldCityInfo& tile) : m_tile(tile) {}

WarBuildInfoPopUpView* WarBuildInfoPopUpView::create(WorldCityInfo& tile)
{
    auto* view = new WarBuildInfoPopUpView(tile);
    view->autorelease();
    return view->init() ? view : nullptr;
}

bool WarBuildInfoPopUpView::init()
{
    PopupBaseView::init();
    useSheets(this, {7, 208, 310});
    setIsHDPanel(true);
    loadLayout(this, "WarBuildInfo");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setButtonTitle(m_historyBtn, localText("110110"));
    CCCommonUtils::setButtonTitle(m_kingRecordBtn, localText("110134"));
    addTable();
    m_kingRecordBtn->setVisible(true);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, CrossWorldActivityGetCommand::dataBack, &WarBuildInfoPopUpView::dataBack,
                   Missed::forget);
    tickOnStage(this, &WarBuildInfoPopUpView::update, 0);
    showTab();
    getData();
    if (!WorldController::isInSelfServer(m_tile->serverId))
    {
        m_historyBtn->setVisible(false);
        m_kingRecordBtn->setPositionX(0);
    }
    return true;
}

void WarBuildInfoPopUpView::addTable()
{
    m_measure = createHistoryMeasure();
    m_table = ListView::in(
        m_listNode, {byScreen(640.f, 1152.f), byScreen(60.f, 108.f)}, [this] { return rows().size(); },
        [this](int i)
        { return m_table->cell<FightInfoCell>(rows()[i].getObject(), m_page == kings ? i : -1); });
    m_table->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_table->setTouchPriority(1);
}

Size WarBuildInfoPopUpView::sizeOfRow(int index) const
{
    constexpr int gap = 48;
    const auto width = byScreen(640.f, 1152.f);
    if (m_page == kings)
        return {width, byScreen(140.f, 252.f)};
    // A fight's row grows with its text. With the smaller sizes, a text 30 high gives max(30 + 6,
    // 56) + 48 = 104, and one 90 high gives 96 + 48 = 144.
    m_measure->setString(m_fights[index]->content);
    const int height =
        static_cast<int>(m_measure->getContentSize().height * m_measure->getOriginScaleY() + 6);
    return {width, static_cast<float>(std::max(height, byScreen(56, 100)) + gap)};
}

bool WarBuildInfoPopUpView::isThrone() const
{
    return m_tile->cityType == WorldCityType::throne;
}

bool WarBuildInfoPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleText, m_timeText, m_timeTitle, m_occupyTitle, m_soldierText, m_allianceName,
                 m_occupyName, m_infoBtn, m_historyBtn, m_kingRecordBtn, m_iconContainer, m_picNode,
                 m_allianceNode, m_touchNode, m_soldierNode, m_historyNode, m_infoNode, m_listNode,
                 m_noRecordText);
}

ControlHandler WarBuildInfoPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onInfoClick", &WarBuildInfoPopUpView::onInfoClick)
        .does("onHistoryClick", &WarBuildInfoPopUpView::onHistoryClick)
        .does("onKingRecordClick", &WarBuildInfoPopUpView::onKingRecordClick);
}

// The pages

void WarBuildInfoPopUpView::onInfoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftFAQ("45201");
}

void WarBuildInfoPopUpView::onHistoryClick(RefObject* /*sender*/, unsigned /*event*/)
{
    turnTo(fights);
}

void WarBuildInfoPopUpView::onKingRecordClick(RefObject* /*sender*/, unsigned /*event*/)
{
    turnTo(kings);
}

/** From a page its own button leads back to the information. */
void WarBuildInfoPopUpView::turnTo(Page page)
{
    m_page = m_page == page ? information : page;
    showTab();
}

void WarBuildInfoPopUpView::showTab()
{
    m_infoNode->setVisible(m_page == information);
    m_historyNode->setVisible(m_page != information);
    if (m_page == information)
        return;
    m_noRecordText->setString("");
    m_table->reloadData();
    if (!rows().empty())
        return;
    if (m_page == fights)
        getHistoryData();
    else
        getKingRecordData();
}

bool WarBuildInfoPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A touch outside both closes the panel at once. The touch is claimed either way, since
    // ccTouchEnded needs it to tell a pull of the list.
    if (!isTouchInside(m_infoBtn, touch) && !isTouchInside(m_touchNode, touch))
        closeSelf();
    return true;
}

void WarBuildInfoPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedY(touch) <= 30)
        return;
    // More kings are fetched only when the list was pulled more than 20 past its end. With three
    // pages in all, a next page of 3 is still asked for and 4 is not.
    if (m_page == kings && m_table->pastEnd() > 20 && m_nextKingPage <= m_kingPages)
    {
        // Stays off until kingRecordCallBack or kingRecordFailed turns it on again; both have to,
        // or the list could not be scrolled any more.
        m_table->setTouchEnabled(false);
        m_table->setContentOffset(m_table->getContentOffset()); // it stays where it was pulled
        getKingRecordData();
    }
    else if (m_page == fights && m_table->getContentOffset().y - m_table->minContainerOffset().y > 40)
    {
        getHistoryData();
    }
}

// Who holds it

void WarBuildInfoPopUpView::getData()
{
    // Holds update back until the answer is here. Without it, a count that has run out would send
    // a new request on every tick.
    m_hasData = false;
    auto* command = new CrossWorldActivityGetCommand(m_tile->parentCityIndex);
    command->setCallback(
        ObjectCallback::create(this, &WarBuildInfoPopUpView::dataBack)); // only a time-out comes so
    command->sendAndRelease();
}

void WarBuildInfoPopUpView::dataBack(RefObject* data)
{
    const ValueDict* values = CCCommonUtils::castDict(data);
    m_hasData = true;
    m_iconContainer->removeAllChildren();
    // Has to come first: it sets the state and the heading that showHolder reads, measures and may
    // clear.
    showState(values);
    if (m_state == WorldActivityState::none)
        m_occupyTitle->setString("");
    else
        showHolder(values);
    update(1);
}

void WarBuildInfoPopUpView::showState(const ValueDict* data)
{
    const WorldController* world = WorldController::getInstance();
    const double start = data->getDouble("st") * 1000;
    const double end = data->getDouble("et") * 1000;
    m_state = world->getKingActivityState(data->getDouble("opt") * 1000, start, end);
    const bool isRunning = m_state == WorldActivityState::running;
    m_titleText->setString(localText(isThrone() ? "110070" : "110081"));
    m_occupyTitle->setString(localText(isThrone() && !isRunning ? "110037" : "110028"));
    m_target = 0;
    m_timeText->setString("");
    m_timeTitle->setString("");
    // Counts to the start while the war is ahead and to the end while it runs: with st 100 and et
    // 200, to 100000 ms first and then to 200000. A target of 0 means no count.
    if (m_state != WorldActivityState::none)
        m_target = isRunning ? end : start;
    if (m_target < world->getTime())
        m_target = 0; // the war is over: asking again would only bring the same
}

void WarBuildInfoPopUpView::showHolder(const ValueDict* data)
{
    // The data comes again after a count has run out, and the pictures would otherwise pile up.
    for (const auto& holder : {m_picNode, m_allianceNode, m_soldierNode})
        holder->removeAllChildren();
    m_soldierText->setString("");
    const std::string name = data->getText("name");
    if (m_state == WorldActivityState::announced)
        m_occupyTitle->setString("");
    else if (m_state == WorldActivityState::open && isThrone() && !name.empty())
        showCrown();

    if (const std::string pic = data->getText("pic"); !pic.empty())
    {
        addPicture(m_picNode, pic + ".png", 0.5f);
        if (const int version = data->getInt("picVer"); CCCommonUtils::isUseCustomPic(version))
            m_head->initHeadImgUrl2(m_picNode, CCCommonUtils::getCustomPicUrl(data->getText("uid"), version),
                                    1, 60, true, {0, 0});
    }
    const std::string alliance = data->getText("allianceName");
    std::string flag = data->getText("allianceIcon");
    // An alliance without an icon gets the common flag; with neither icon nor alliance no flag is
    // drawn.
    if (flag.empty() && !alliance.empty())
        flag = "Allance_flay";
    if (!flag.empty())
        addPicture(m_allianceNode, flag + ".png", 0.5f);
    if (name.empty())
        m_occupyTitle->setString("");
    m_allianceName->setString(alliance);
    m_occupyName->setString(name);
    showGarrison(data);
}

/** Left of the heading. */
void WarBuildInfoPopUpView::showCrown()
{
    Sprite* crown = CCLoadSprite::createSprite("icon_216000.png");
    m_iconContainer->addChild(crown);
    // A heading 100 wide, centred on 0, begins at -50. A crown 40 wide goes to -50 - 20 - 5 = -75,
    // which leaves 5 between them.
    const int width = static_cast<int>(m_occupyTitle->getShownSize().width);
    m_iconContainer->setPositionX(static_cast<float>(-(width / 2)) - crown->getContentSize().width / 2 - 5);
}

/** Only for the holder's side. */
void WarBuildInfoPopUpView::showGarrison(const ValueDict* data)
{
    const int most = data->getInt("maxSoldiers");
    const std::string alliance = data->getText("allianceName");
    // The alliance's name must not be empty, or a player without an alliance would match a holder
    // without one.
    const bool isOwn = (!alliance.empty() && player().allianceInfo.name == alliance) ||
                       player().name == data->getText("name") || isGameMaster();
    if (most == 0 || !isOwn)
        return;
    addPicture(m_soldierNode, "go_marching.png");
    m_soldierText->setString(std::to_string(data->getInt("currSoldiers")) + " / " + std::to_string(most));
}

void WarBuildInfoPopUpView::update(float /*seconds*/)
{
    if (!m_hasData || m_target == 0)
        return;
    // Rounded up: 1500 ms left show as 2 seconds, and from 0 down to just above -1000 ms the
    // result is 0. So the new request goes out one full second after the target.
    const int left =
        static_cast<int>(std::ceil((m_target - WorldController::getInstance()->getTime()) / 1000));
    if (left < 0)
    {
        m_timeText->setString("");
        return getData();
    }
    constexpr const char* titles[] = {"110074", "110072", "110071"}; // announced, open, running
    m_timeText->setString(CCCommonUtils::timeLeftToCountDown(left, ":"));
    // m_target is set only in a state other than none, so the index starts at 0.
    m_timeTitle->setString(localText(titles[static_cast<int>(m_state) - 1], {""}));
}

// The fights

void WarBuildInfoPopUpView::getHistoryData()
{
    if (m_isAskingFights)
        return;
    // Reached when the last page is in. The text appears only if the server has sent no fights at
    // all.
    if (!m_hasMoreFights)
        return m_noRecordText->setString(m_firstFight == 0 ? localText("110115") : "");
    // Both ends count: a first fight of 0 asks for 0 to 39, and one of 40 for 40 to 79.
    request(this,
            new GetFightInfoCommand(m_firstFight, m_firstFight + fightsInPage - 1, m_tile->parentCityIndex))
        .sets(m_isAskingFights)
        .then(&WarBuildInfoPopUpView::historyDataBack);
}

void WarBuildInfoPopUpView::historyDataBack(ValueDict* reply)
{
    const ValueArray* list = reply->getArray("result");
    const int count = list ? list->count() : 0;
    m_hasMoreFights = count >= fightsInPage;
    // Counts all entries sent, also those that addFight leaves out, as the next request starts
    // from the server's numbering and not from the rows on show.
    m_firstFight += count;
    for (int i = 0; i < count; ++i)
        if (const JsonRoot fight = JsonItem::parse(list->getText(i)))
            addFight(fight);
    if (m_page != fights)
        return;
    m_noRecordText->setString(!m_hasMoreFights && m_firstFight == 0 ? localText("110115") : "");
    m_table->reloadInPlace();
}

void WarBuildInfoPopUpView::addFight(const JsonItem* fight)
{
    enum Type
    {
        taken = 0,
        defended = 1
    };
    const Side defender(JsonItem::getItem(fight, "def"));
    const JsonItem* attackers = JsonItem::getItem(fight, "att");
    const Side attacker(attackers);
    const bool isTeam = JsonItem::getInt(attackers, "team") != 0;
    const std::string place = localText(isThrone() ? "110070" : "110081");

    // The row starts with one reference and the holder adds another; release gives up the first.
    // So a row dropped by the return below is freed along with the holder.
    CCSafeObject<FightInfo> row = new FightInfo;
    row->release();
    row->recordType = FightInfo::fight;
    row->time = static_cast<int>(JsonItem::getDouble(fight, "time") / 1000);
    // Blue stays when neither side is the player's. Otherwise green marks a good outcome for him
    // and red a bad one, and the attacker's side is looked at first.
    row->colorType = FightInfo::blue;
    switch (JsonItem::getInt(fight, "type"))
    {
    case taken:
        row->content = defender.name.empty() ? textWithNames("110111", {attacker.label, place})
                                             : textWithNames(isTeam ? "110106" : "110105",
                                                             {attacker.label, place, defender.label});
        if (attacker.isOwn)
            row->colorType = FightInfo::green;
        else if (defender.isOwn)
            row->colorType = FightInfo::red;
        break;
    case defended:
        row->content = textWithNames(isTeam ? "110108" : "110107", {defender.label, attacker.label, place});
        if (attacker.isOwn)
            row->colorType = FightInfo::red;
        else if (defender.isOwn)
            row->colorType = FightInfo::green;
        break;
    default: // somebody has lost it, which is his side's business
        if (!attacker.isOwn && !isGameMaster())
            return;
        row->content = textWithNames("110109", {attacker.label, place});
        row->colorType = FightInfo::green;
        break;
    }
    m_fights.push_back(row);
}

// The kings

void WarBuildInfoPopUpView::getKingRecordData()
{
    // The page number goes up when the request is made, not when it is answered, so a failure has
    // to take it back.
    request(this, new GetFightOfKingRecord(player().currentServerId, m_nextKingPage++))
        .waitOnScreen()
        .orElse(&WarBuildInfoPopUpView::kingRecordFailed)
        .then(&WarBuildInfoPopUpView::kingRecordCallBack);
}

/** That doesn't mean that there were no kings: the same page is asked for again. */
void WarBuildInfoPopUpView::kingRecordFailed(RefObject* /*result*/)
{
    --m_nextKingPage;
    m_table->setTouchEnabled(true);
    m_table->reloadInPlace();
}

void WarBuildInfoPopUpView::kingRecordCallBack(ValueDict* reply)
{
    m_table->setTouchEnabled(true);
    reply->read("totalPage", m_kingPages);
    for (ValueDict* king : reply->records("list"))
        addKing(king);
    // The highest periodId goes on top, over all pages fetched so far: 3, 5, 4 become 5, 4, 3.
    // Equal ones keep the order in which they came.
    std::ranges::stable_sort(m_kings, std::greater(), [](const FightInfo* king) { return king->periodId; });
    if (m_page != kings)
        return;
    m_table->reloadInPlace();
    m_noRecordText->setString(m_kings.empty() ? localText("110135") : "");
}

void WarBuildInfoPopUpView::addKing(const ValueDict* king)
{
    const std::string time = king->getText("kTime");
    // The times of the kings listed so far stand in one string, each after a comma. A king whose
    // time is found there is skipped, so a page that overlaps an earlier one adds no row twice.
    if (!m_seenKings.empty() && m_seenKings.find(time) != std::string::npos)
        return;
    m_seenKings += "," + time;
    CCSafeObject<FightInfo> row = new FightInfo;
    row->release();
    row->recordType = FightInfo::reign;
    row->colorType = FightInfo::red;
    row->time = static_cast<int>(king->getDouble("kTime") / 1000);
    row->pic = king->getText("kPic");
    row->picVer = king->getInt("kPicVer");
    row->name = king->getText("kName");
    row->uid = king->getText("kUid");
    row->abbr = king->getText("kAbbr");
    row->periodId = king->getInt("kPeriodId");
    m_kings.push_back(row);
}

#include "view/popup/alliance/AllianceWarDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceWarCommands.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceTeamInfo.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "model/ServerTime.h"
#include "model/WorldTypes.h"
#include "model/YuanJunInfo.h"
#include "view/popup/alliance/AllianceTeamDetailCell.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

int AllianceWarDetailView::s_teamMemberCount = 0;
int AllianceWarDetailView::s_teamTargetType = 0;

namespace
{
constexpr Size progressSize = {254, 12};

const std::string& ownUid()
{
    return player().uid;
}

int countOf(const ValueArray* troops)
{
    return troops ? static_cast<int>(troops->count()) : 0;
}
} // namespace

AllianceWarDetailView* AllianceWarDetailView::create(AllianceTeamInfo* team)
{
    return createWith<AllianceWarDetailView>(&AllianceWarDetailView::init, team);
}

AllianceWarDetailView::~AllianceWarDetailView()
{
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this,
                                                                         AllianceManager::arrivalChange);
}

double AllianceWarDetailView::getCapacity()
{
    return static_cast<double>(GlobalData::shared()->allianceWarTimes[1]) +
           static_cast<double>(CCCommonUtils::getEffectValueByNum(EffectId::rallyPlaces));
}

ValueArray* AllianceWarDetailView::arrivedOf(const AllianceTeamInfo& team)
{
    ValueArray* arrived = ValueArray::create();
    if (team.getMember())
        for (RefObject* entry : *team.getMember())
        {
            const auto* member = static_cast<YuanJunInfo*>(entry);
            if (team.getWaitTime() > worldTime() || member->getArrivalTime() <= worldTime() ||
                member->getIsLeader())
                arrived->add(entry);
        }
    return arrived;
}

bool AllianceWarDetailView::init(AllianceTeamInfo* team)
{
    s_teamMemberCount = 0;
    s_teamTargetType = 0;
    PopupBaseView::init();
    m_info = team;
    loadSheets({7, 205});
    setIsHDPanel(true);
    const Node* root = CCBLoadFile("AllianceWarDetailView", this, this);
    setTitleName(localText("115138"));
    fitToWindow(root);
    CCCommonUtils::setButtonTitle(m_jieSanBtn, localText("115191"));
    CCCommonUtils::setButtonTitle(m_attackBtn, localText("115193"));
    CCCommonUtils::setButtonTitle(m_supportBtn, localText("115151"));
    CCCommonUtils::setButtonTitle(m_goHomeBtn, localText("115157"));
    addTable();

    s_teamTargetType = m_info->getTargetType();
    m_isAttackPer = isKind(AllianceTeamInfo::ourMarch) || isKind(AllianceTeamInfo::ourRally);
    showTarget();
    m_teamTitle->setString(localText("115223"));
    m_renSpr->setPositionX(m_teamTitle->getPositionX() +
                           static_cast<float>(static_cast<int>(m_teamTitle->getContentSize().width)) *
                               m_teamTitle->getOriginScaleX() +
                           15);
    m_txtNum1->setPositionX(m_renSpr->getPositionX() + 20);
    showPeople();

    m_progressClip = CCClipNode::create(progressSize);
    m_clipperNode->addChild(m_progressClip);
    NineSprite* bar = NineSprite::createWithSpriteFrame(CCLoadSprite::loadResource("coom1001_huadong02.png"),
                                                        {.left = 1, .right = 1, .bottom = 2});
    bar->setAnchorPoint({0, 0});
    bar->setContentSize(progressSize);
    m_progressClip->addChild(bar);
    showSides();
    showActions();
    m_isLeader = isKind(AllianceTeamInfo::ourRally) && isOwnAttack();
    m_statusTxt->setString("");

    releaseSheetsWith(this, {204, 7});
    observeOnStage(this, rowTapped, &AllianceWarDetailView::onCellClick, Missed::forget);
    observeOnStage(this, sentHome, &AllianceWarDetailView::qianFanCallBack, Missed::forget);
    touchesOnStage(this, 0, Swallow::no);
    // Also under other panels, such as that of the speed-up itself.
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &AllianceWarDetailView::updateArriveTime, AllianceManager::arrivalChange);
    if (m_info->getWaitTime() > worldTime() || m_info->getMarchTime() > worldTime())
    {
        schedule(&AllianceWarDetailView::updateTime, 1);
        updateTime(0);
    }
    return true;
}

bool AllianceWarDetailView::isKind(int battle) const
{
    return m_info->getBattleType() == battle;
}

bool AllianceWarDetailView::isOwnAttack() const
{
    return m_info->getAttackUid() == ownUid();
}

bool AllianceWarDetailView::isOwnTarget() const
{
    return m_info->getTargetUid() == ownUid();
}

/** Others join a rally by its free places, and nobody helps himself. */
bool AllianceWarDetailView::hasBottomBar() const
{
    if (isOwnAttack() || isKind(AllianceTeamInfo::ourRally))
        return isOwnAttack() && isKind(AllianceTeamInfo::ourRally);
    return !isOwnTarget();
}

void AllianceWarDetailView::fitToWindow(const Node* root)
{
    constexpr float barHeight = 100;
    m_bottomNode->setVisible(hasBottomBar());
    if (isHD())
    {
        setContentSize(Director::shared()->getWinSize());
        return;
    }
    if (root)
        setContentSize(root->getContentSize());
    const float added = stretchBG(m_viewBg) + (hasBottomBar() ? 0 : barHeight);
    growDownward(m_infoList, added);
    m_bottomNode->moveBy(0, -added);
}

void AllianceWarDetailView::addTable()
{
    m_tableView = ListView::in(
        m_infoList, byScreen(Size(604, 122), Size(1450, 283)), [this] { return m_rows.size(); },
        [this](int i)
        {
            return m_tableView->cell<AllianceTeamDetailCell>(m_rows[i], m_isLeader, m_info->getBattleType(),
                                                             m_info->getTeamId());
        });
    m_tableView->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_tableView->setTouchPriority(1);
}

Size AllianceWarDetailView::sizeOfRow(int index) const
{
    const YuanJunInfo& row = *m_rows[index];
    const float width = byScreen(604, 1450);
    if (!row.getOpen())
        return {width, byScreen(122.f, 283.f)};
    const auto lines = static_cast<float>((countOf(row.getSoldiers()) + 1) / 2);
    const bool hasButton = AllianceTeamDetailCell::canSendHome(row, m_isLeader, m_info->getBattleType());
    return isHD() ? Size(width, lines * 200 + (hasButton ? 619.f : 427.f))
                  : Size(width, lines * 100 + (hasButton ? 262.f : 182.f));
}

bool AllianceWarDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_statusTxt, m_bottomNode, m_fireNode1, m_fireNode2, m_jieSanBtn,
                 m_attackBtn, m_supportBtn, m_goHomeBtn, m_clipperNode, m_txtNum1, m_armyNum, m_posNode1,
                 m_battleTxt, m_targetTitle, m_targetPosTxt, m_teamTargetTxt, m_teamTitle, m_leaderTxt,
                 m_cityIconNode, m_defNode, m_attNode, m_renSpr);
}

ControlHandler AllianceWarDetailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("jieSanAlliacne", &AllianceWarDetailView::jieSanAlliacne)
        .does("onAttackClick", &AllianceWarDetailView::onAttackClick)
        .does("onSupportClick", &AllianceWarDetailView::onSupportClick)
        .does("onGoHomeClick", &AllianceWarDetailView::onGoHomeClick);
}

void AllianceWarDetailView::onEnter()
{
    PopupBaseView::onEnter();
    loadSheets({204, 7, 1001});
    m_tableView->reloadData();
}

// What it is about

void AllianceWarDetailView::showTarget()
{
    constexpr float width = 128;
    m_targetTitle->setString(localText("115224"));
    m_targetPosTxt->setString(WarPlaces::coordinatesOf(m_info->getTargetId()));
    m_cityIconNode->removeAllChildren();
    CCClipNode* frame = CCClipNode::create(136, 136);
    frame->setPosition(-68, -68);
    m_cityIconNode->addChild(frame);
    Node* picture = Node::create();
    picture->setScale(0.8f);
    frame->addChild(picture);

    const std::string name = m_info->getTargetPic() + ".png";
    Sprite* portrait = CCLoadSprite::createSprite(name);
    const float portraitWidth = std::max(portrait->getContentSize().width, 1.f);
    portrait->setAnchorPoint({0, 0});
    portrait->setPosition(15, 20);
    portrait->setScale(width / portraitWidth);
    portrait->setVisible(CCLoadSprite::getSF(name) != nullptr);
    picture->addChild(portrait);
    if (CCCommonUtils::isUseCustomPic(m_info->getTargetPicVer()))
    {
        ZVHeadImgNode::create()->initHeadImgUrl2(
            picture, CCCommonUtils::getCustomPicUrl(m_info->getTargetUid(), m_info->getTargetPicVer()), 1,
            std::trunc(portraitWidth) * (width / portraitWidth + 0.1f), true,
            {65 / picture->getScale(), 70 / picture->getScale()});
    }
    showTargetName(picture);
}

void AllianceWarDetailView::showTargetName(Node* picture)
{
    std::string name = m_info->getTargetName();
    if (static_cast<WorldCityType>(m_info->getTargetType()) == WorldCityType::boss)
    {
        constexpr float scale = 1.2f;
        loadSheets({206});
        name = localText("111300");
        Sprite* boss = CCLoadSprite::createSprite("scws.png", true, CCLoadSpriteType::monster);
        boss->setScale(scale);
        const auto middle = static_cast<float>(static_cast<int>(128 * scale) / 2);
        boss->setPosition(middle + 7, middle + 11);
        picture->addChild(boss);
    }
    else if (m_info->getTerritoryFlag() == "true")
    {
        loadSheets({504});
        name = m_info->getTerritoryName();
        const std::string& type = m_info->getTerritoryType();
        if (type == "tower" || type == "flag")
        {
            Sprite* building = CCLoadSprite::createSprite(type == "tower" ? "territory_building_lv1.png"
                                                                          : "territory_tower0.png");
            building->setScale(1.25f);
            building->setAnchorPoint({0, 0});
            picture->addChild(building);
        }
    }
    m_teamTargetTxt->setString(cutName(name, 12, 1));
}

void AllianceWarDetailView::showSides()
{
    const bool weAttack = m_info->getMySide() == 1;
    m_statusTxt->setColor(weAttack ? Color3B(255, 211, 0) : Color3B(117, 211, 255));
    const Color3B side = weAttack ? Color3B(244, 36, 0) : Color3B(0, 162, 196);
    m_txtNum1->setColor(side);
    m_battleTxt->setColor(side);
    m_battleTxt->setString(localText(weAttack ? "108582" : "115221"));
    m_attNode->setVisible(weAttack);
    m_defNode->setVisible(!weAttack);
    const std::string leader = weAttack ? nameWithAlliance(m_info->getAttackAAbb(), m_info->getAttackName())
                                        : nameWithAlliance(m_info->getTargetAAbbr(), m_info->getTargetName());
    m_leaderTxt->setString(localText("115222") + leader);
}

void AllianceWarDetailView::showTroops(int soldiers, int most)
{
    m_armyNum->setString(localText("108557") + ":" + CC_CMDITOA(soldiers) + "/" + CC_CMDITOA(most));
}

/** The soldiers that go along. */
void AllianceWarDetailView::showArrived()
{
    int soldiers = 0;
    for (RefObject* member : *arrivedOf(*m_info))
        soldiers += static_cast<YuanJunInfo*>(member)->getNum();
    showTroops(soldiers, m_info->getMaxSoldiers());
}

void AllianceWarDetailView::showActions()
{
    for (Node* button : partsOf(m_jieSanBtn, m_attackBtn, m_supportBtn, m_goHomeBtn))
        button->setVisible(false);
    switch (m_info->getBattleType())
    {
    case AllianceTeamInfo::ourMarch:
        m_txtNum1->setString(CC_ITOA(countOf(m_info->getMember())));
        m_attackBtn->setVisible(true);
        break;
    case AllianceTeamInfo::ourRally:
        m_txtNum1->setString(CC_ITOA(countOf(arrivedOf(*m_info))));
        m_jieSanBtn->setVisible(true);
        m_jieSanBtn->setEnabled(m_info->getWaitTime() > worldTime());
        break;
    default:
        m_txtNum1->setString(CC_ITOA(countOf(m_info->getReinforce()) + 1));
        m_goHomeBtn->setVisible(!isOwnTarget() && findRow(ownUid()));
        m_supportBtn->setVisible(!isOwnTarget() && !findRow(ownUid()));
    }
}

// The rows

void AllianceWarDetailView::showPeople()
{
    m_rows.clear();
    const ValueArray* people = m_isAttackPer ? m_info->getMember() : m_info->getReinforce();
    if (people)
        for (RefObject* entry : *people)
            m_rows.emplace_back(static_cast<YuanJunInfo*>(entry));
    if (!m_isAttackPer)
        showTroops(m_info->getReinfoceCount(), m_info->getreinforceMax());
    else if (m_info->getWaitTime() > worldTime())
        showTroops(m_info->getCurrSoldiers(), m_info->getMaxSoldiers());
    else
        showArrived();
    if (isKind(AllianceTeamInfo::ourRally))
        addFreePlaces();
}

YuanJunInfo* AllianceWarDetailView::createPlace(RowKind kind, int tile) const
{
    YuanJunInfo* place = YuanJunInfo::create();
    place->setIndex(kind);
    place->setTeamId(m_info->getTeamId());
    place->setTeamSoldier(m_info->getMaxSoldiers() - m_info->getCurrSoldiers());
    place->setArrivalTime(m_info->getWaitTime());
    place->setSoldiers(ValueArray::create());
    place->setNum(tile);
    if (kind == freePlace)
        place->setUid(m_info->getAttackUid());
    return place;
}

YuanJunInfo* AllianceWarDetailView::findRow(const std::string& uid) const
{
    const auto row = std::ranges::find(m_rows, uid, [](const YuanJunInfo* one) { return one->getUid(); });
    return row == m_rows.end() ? nullptr : row->getObject();
}

void AllianceWarDetailView::addFreePlaces()
{
    s_teamMemberCount = static_cast<int>(m_rows.size());
    const bool canJoin = !isOwnAttack() && !findRow(ownUid());
    const int places = static_cast<int>(getCapacity()) - s_teamMemberCount;
    for (int i = 0; i < places; ++i)
    {
        YuanJunInfo* place = createPlace(freePlace, m_info->getAttackId());
        place->setCanUse(canJoin);
        m_rows.emplace_back(place);
    }
    m_rows.emplace_back(createPlace(target, m_info->getTargetId()));
}

/** Who is still on the way stays behind; nobody can take the free places now. */
void AllianceWarDetailView::setOut()
{
    m_waitEndHandled = true;
    if (m_isAttackPer)
        std::erase_if(m_rows,
                      [](const YuanJunInfo* row) {
                          return row->getArrivalTime() > worldTime() && row->getIndex() == person &&
                                 !row->getIsLeader();
                      });
    if (isKind(AllianceTeamInfo::ourRally))
    {
        loadSheets({204, 7});
        m_txtNum1->setString(CC_ITOA(countOf(arrivedOf(*m_info))));
        showArrived();
        const int places = static_cast<int>(getCapacity() - static_cast<double>(m_rows.size()));
        for (int i = 0; i < places; ++i)
            m_rows.insert(m_rows.empty() ? m_rows.end() : m_rows.end() - 1,
                          CCSafeObject<YuanJunInfo>(createPlace(freePlace, m_info->getTargetId())));
    }
    m_tableView->reloadInPlace();
}

// What happens meanwhile

void AllianceWarDetailView::updateTime(float /*seconds*/)
{
    const double wait = m_info->getWaitTime() - worldTime();
    const double march = m_info->getMarchTime() - worldTime();
    m_jieSanBtn->setEnabled(wait > 0);
    if (wait > 0)
        showProgress(wait, m_info->getWaitTime() - m_info->getCreateTime(), "115130");
    else if (march > 0)
        showProgress(march, m_info->getMarchTime() - m_info->getWaitTime(), "115131");
    else
    {
        m_statusTxt->setString("");
        m_progressClip->setContentSize(progressSize);
        unschedule(&AllianceWarDetailView::updateTime);
        closeSelf();
        return;
    }
    if (!m_waitEndHandled && wait <= 0)
        setOut();
}

void AllianceWarDetailView::showProgress(double left, double total, const char* text)
{
    const double share = AllianceTeamDetailCell::shareLeft(left, total);
    m_progressClip->setContentSize({static_cast<float>(1 - share) * progressSize.width, progressSize.height});
    m_statusTxt->setString(localText(text, {CC_SECTOA(static_cast<int>(left))}));
}

void AllianceWarDetailView::updateArriveTime(RefObject* params)
{
    const ValueDict* told = CCCommonUtils::castDict(params);
    const std::string uuid = told->getText("uuid");
    const auto row = std::ranges::find(m_rows, uuid, [](const YuanJunInfo* one) { return one->getUuid(); });
    if (row != m_rows.end())
        (*row)->setArrivalTime(worldTimeIn(told, "et"));
    m_tableView->reloadInPlace();
}

void AllianceWarDetailView::askForTeam(RefObject* /*result*/)
{
    request(this, new GetAllianceWarListCommand()).then(&AllianceWarDetailView::updateTeam);
}

void AllianceWarDetailView::updateTeam(ValueDict* params)
{
    const auto teams = params->records("list");
    const auto team = std::ranges::find(teams, m_info->getTeamId(),
                                        [](const ValueDict* entry) { return entry->getText("teamId"); });
    if (team == teams.end())
        return;
    const std::vector<CCSafeObject<YuanJunInfo>> former = m_rows;
    m_info->parseInfo(*team); // the list of all teams has the same record
    showPeople();
    for (const YuanJunInfo* row : former)
        if (YuanJunInfo* now = row->getOpen() ? findRow(row->getUid()) : nullptr)
            now->setOpen(true);
    showActions();
    if (m_waitEndHandled)
        setOut();
    else
        m_tableView->reloadInPlace();
}

/** His row goes at once. Unless he goes too, the server tells who is still there. */
void AllianceWarDetailView::sendHome(const std::string& march, const std::string& team)
{
    auto* command = new YuanYunReturnCommand(march);
    command->putParam("teamId", team);
    request(this, command).orElse(&AllianceWarDetailView::askForTeam).send();
}

void AllianceWarDetailView::onCellClick(RefObject* uuid)
{
    const auto row =
        std::ranges::find(m_rows, textIn(uuid), [](const YuanJunInfo* one) { return one->getUuid(); });
    if (row != m_rows.end())
        (*row)->setOpen(!(*row)->getOpen());
    m_tableView->reloadInPlace();
}

void AllianceWarDetailView::qianFanCallBack(RefObject* uid)
{
    const auto row =
        std::ranges::find(m_rows, textIn(uid), [](const YuanJunInfo* one) { return one->getUid(); });
    if (row != m_rows.end())
    {
        if (m_info->getMember()) // he no longer sets out with the others
            m_info->getMember()->remove(*row);
        m_rows.erase(row);
    }
    m_tableView->reloadInPlace();
}

// What the player does

void AllianceWarDetailView::jieSanAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    if (static_cast<WorldCityType>(s_teamTargetType) == WorldCityType::boss)
        YesNoDialog::show(localText("137458"), VoidCallback::create(this, &AllianceWarDetailView::okJieSan));
    else
        okJieSan();
}

void AllianceWarDetailView::okJieSan()
{
    (new CancelAllianceTeamCommand(m_info->getTeamId()))->sendAndRelease();
    PopupViewController::getInstance()->removeAllPopupView();
}

void AllianceWarDetailView::onAttackClick(RefObject* /*sender*/, unsigned /*event*/)
{
    AllianceManager::getInstance()->onAttackView(m_info->getTargetId());
}

void AllianceWarDetailView::onSupportClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (findRow(ownUid()))
        hint("115214");
    else
        AllianceManager::getInstance()->openYuanYunView(m_info->getTargetId());
}

void AllianceWarDetailView::onGoHomeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const YuanJunInfo* own = findRow(ownUid());
    if (own && !own->getUuid().empty() && !isOwnTarget())
        request(this, new WorldMarchCancelCommand(own->getUuid(), ""))
            .then(&AllianceWarDetailView::sendBackArmy);
}

void AllianceWarDetailView::sendBackArmy(ValueDict* /*params*/)
{
    if (const CCSafeObject<YuanJunInfo> gone = findRow(ownUid()))
    {
        std::erase(m_rows, gone);
        if (m_info->getReinforce())
            m_info->getReinforce()->remove(gone);
    }
    m_txtNum1->setString(CC_ITOA(countOf(m_info->getReinforce()) + 1));
    m_tableView->reloadInPlace();
    m_goHomeBtn->setVisible(false);
    m_supportBtn->setVisible(true);
}

bool AllianceWarDetailView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_posNode1, touch);
}

void AllianceWarDetailView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_posNode1, touch))
        WarPlaces::flashThen(m_posNode1, this, &AllianceWarDetailView::goToWorld);
}

void AllianceWarDetailView::goToWorld()
{
    WarPlaces::showTile(m_info->getTargetId());
}

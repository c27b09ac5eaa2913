#include "view/popup/alliance/AllianceResourceTradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Net/command/ProfileCommands.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceResourceCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int market = 401000;
constexpr int iron = 2;
constexpr int stone = 1;

AllianceManager* trade()
{
    return AllianceManager::getInstance();
}

bool isPad()
{
    return CCCommonUtils::isIosAndroidPad();
}

int ownLevel()
{
    return FunBuildController::getInstance()->getMainCityLv();
}

/** Those that the player's level allows; the first two always. */
int countRows()
{
    return ownLevel() >= AllianceResourceCell::openLevel(stone)  ? 4
           : ownLevel() >= AllianceResourceCell::openLevel(iron) ? 3
                                                                 : 2;
}

std::string shortStock(int type)
{
    return CC_ITOA_K(static_cast<long>(CCCommonUtils::getCurResourceByType(type)));
}
} // namespace

AllianceResourceTradeView* AllianceResourceTradeView::create(PlayerInfo* receiver)
{
    return createWith<AllianceResourceTradeView>(&AllianceResourceTradeView::init, receiver);
}

AllianceResourceTradeView::~AllianceResourceTradeView() = default;

void AllianceResourceTradeView::createResurceTradeByUid(const std::string& uid, int pointId, int cityLv)
{
    auto* view = new AllianceResourceTradeView;
    view->m_pointId = pointId;
    view->m_cityLv = cityLv;
    request(view, new GetUserInfoCommand(uid)).then(&AllianceResourceTradeView::getPlayerData);
    view->release(); // the request keeps it
}

void AllianceResourceTradeView::getPlayerData(ValueDict* params)
{
    const int hasMarket = params->getInt("market", 1);
    if (hasMarket == 0)
        CCCommonUtils::flyText(localText("115500"));
    if (hasMarket != 1)
        return;
    const CCSafeObject<PlayerInfo> receiver = new PlayerInfo;
    receiver->release();
    receiver->updateInfo(params);
    receiver->pointId = m_pointId;
    receiver->mainCityLv = m_cityLv;
    if (init(receiver))
        PopupViewController::getInstance()->addPopupInView(this);
}

bool AllianceResourceTradeView::init(PlayerInfo* receiver)
{
    if (!PopupBaseView::init())
        return false;
    m_info = receiver;
    setIsHDPanel(true);
    const Node* root = CCBLoadFile("AllianceResourceTrade", this, this);
    if (isPad())
        setContentSize(Director::shared()->getWinSize());
    else
    {
        if (root)
            setContentSize(root->getContentSize());
        const float growth = stretchBG(m_viewBg);
        growDownward(m_scrollNode, growth);
        m_buttomNode->setPositionY(m_buttomNode->getPositionY() - growth);
    }
    m_cityNameTxt->setString(localText("115071"));
    m_tradePlayerTxt->setString(localText("115073", {receiver->name}).c_str());
    m_infoTxt->setString(localText("108729"));
    addRows();
    showOpenKinds();

    WorldController* world = WorldController::getInstance();
    const double time =
        world->getMarchTime(WorldController::getIndexByPoint(world->selfCityPoint), receiver->pointId,
                            WorldCityType::city, MarchMethodType::trade, true, false);
    m_timeTxt->setString(CC_SECTOA(static_cast<int>(time / 1000)));
    readMarket();
    updateInfo();

    observeOnStage(this, AllianceResourceCell::changed, &AllianceResourceTradeView::updateTradeValue);
    touchesOnStage(this, 0, Swallow::no);
    tickOnStage(this, &AllianceResourceTradeView::updateChangeStatus, 0.1f);
    return true;
}

bool AllianceResourceTradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_infoList", m_infoList)
        .as("m_viewBg", m_viewBg)
        .as("m_rateTxt", m_rateTxt)
        .as("m_loadTxt", m_loadTxt)
        .as("m_infoTxt", m_infoTxt)
        .as("m_timeTxt", m_timeTxt)
        .as("m_cityNameTxt", m_cityNameTxt)
        .as("m_tradePlayerTxt", m_tradePlayerTxt)
        .as("m_btnTrade", m_btnTrade)
        .as("m_ironNode", m_ironNode)
        .as("m_stoneNode", m_stoneNode)
        .as("m_ironTradeNode", m_ironTradeNode)
        .as("m_stoneTradeNode", m_stoneTradeNode)
        .as("m_coverNode1", m_coverNode1)
        .as("m_coverNode2", m_coverNode2)
        .as("m_funNode1", m_funNode1)
        .as("m_funNode2", m_funNode2)
        .as("m_buttomNode", m_buttomNode)
        .as("m_scrollNode", m_scrollNode)
        .as("m_wood", m_stocks[0])
        .as("m_food", m_stocks[1])
        .as("m_iron", m_stocks[2])
        .as("m_stone", m_stocks[3])
        .as("m_tradeWood", m_received[0])
        .as("m_tradeFood", m_received[1])
        .as("m_tradeIron", m_received[2])
        .as("m_tradeStone", m_received[3]);
}

ControlHandler AllianceResourceTradeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnTradeClick", &AllianceResourceTradeView::onBtnTradeClick);
}

void AllianceResourceTradeView::onEnter()
{
    PopupBaseView::onEnter();
    setTitleName(localText("108729"), 0);
}

// What it is made of

void AllianceResourceTradeView::addRows()
{
    const float top = isPad() ? 540 : 249;
    const float step = isPad() ? 180 : 83;
    const int rows = countRows();
    for (int row = 0; row < rows; ++row)
    {
        AllianceResourceCell* cell = AllianceResourceCell::create(m_info, row);
        cell->setAnchorPoint({0, 0.5f});
        cell->setPosition(0, top - static_cast<float>(row) * step);
        m_infoList->addChild(cell);
        m_cells.push_back(cell);
    }
    fillScrollView(rows);
}

/** The lower block closes up to the rows that there are. */
void AllianceResourceTradeView::fillScrollView(int rows)
{
    const Size view = m_scrollNode->getContentSize();
    const float step = isPad() ? 180 : 83;
    const float shift = static_cast<float>(kinds - rows) * step;
    const Point middle(std::trunc(view.width / 2), isPad() ? 970 : 490);
    m_scrollView = ScrollView::create(view);
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollNode->addChild(m_scrollView);
    const std::pair<Node*, Point> blocks[] = {{m_funNode1, middle}, {m_funNode2, middle + Point(0, shift)}};
    for (const auto& [block, way] : blocks)
    {
        if (!block)
            continue;
        block->removeFromParent(false);
        block->setPosition(block->getPosition() + way);
        m_scrollView->addChild(block);
    }
    const Size content = isPad() ? Size(1536, 1800) : Size(640, 840);
    m_scrollView->setContentSize(content);
    m_scrollView->setContentOffset({0, view.height - content.height});
}

void AllianceResourceTradeView::showOpenKinds()
{
    const int ironLevel = AllianceResourceCell::openLevel(iron);
    const int stoneLevel = AllianceResourceCell::openLevel(stone);
    m_ironNode->setVisible(ownLevel() >= ironLevel);
    m_ironTradeNode->setVisible(ownLevel() >= ironLevel);
    m_coverNode1->setVisible(m_info->mainCityLv < ironLevel);
    m_stoneNode->setVisible(ownLevel() >= stoneLevel);
    m_stoneTradeNode->setVisible(ownLevel() >= stoneLevel);
    m_coverNode2->setVisible(m_info->mainCityLv < stoneLevel);
}

void AllianceResourceTradeView::readMarket()
{
    constexpr int taxCut = 139; // effects
    constexpr int moreLoad = 140;
    trade()->tradeLimit = 1000;
    m_taxPercent = 22;
    FunBuildController* buildings = FunBuildController::getInstance();
    const int key = buildings->getMaxLvBuildByType(market);
    if (const FunBuildInfo* building = key > 0 ? buildings->getFunbuildById_2(key) : nullptr)
    {
        trade()->tradeLimit = static_cast<int>(static_cast<float>(building->para1) +
                                               CCCommonUtils::getEffectValueByNum(moreLoad));
        m_taxPercent = static_cast<int>(static_cast<float>(building->para2) -
                                        CCCommonUtils::getEffectValueByNum(taxCut));
    }
    trade()->tradeOtherTotal = 0;
}

// What it shows

void AllianceResourceTradeView::updateInfo()
{
    for (int row = 0; row < kinds; ++row)
    {
        m_stocks[row]->setString(shortStock(AllianceResourceCell::kinds[row].type));
        m_received[row]->setString("0");
    }
    trade()->tradeTotal = 0;
    updateTradeData(false);
}

void AllianceResourceTradeView::updateTradeData(bool flash)
{
    const int total = trade()->tradeTotal;
    const int limit = trade()->tradeLimit;
    m_rateTxt->setString(localText("115072", {std::to_string(m_taxPercent) + "%"}));
    m_loadTxt->setString(localText("115074", {std::to_string(total) + "/" + std::to_string(limit)}));
    if (flash && total >= limit)
    {
        m_loadTxt->stopAllActions();
        m_loadTxt->runAction(
            Spawn::create(ScaleTo::create(0.1f, 1.05f),
                          Sequence::create(TintTo::create(0.25f, 255, 0, 0), TintTo::create(0.01f, 0, 244, 0),
                                           ScaleTo::create(0.08f, 1))));
    }
    m_btnTrade->setEnabled(total > 0);
}

void AllianceResourceTradeView::updateTradeValue(RefObject* type)
{
    m_scrollView->setTouchEnabled(false); // the finger moves a slider
    const auto* changed = dynamic_cast<BoxedText*>(type);
    int total = 0;
    int others = 0;
    for (size_t row = 0; row < m_cells.size(); ++row)
    {
        const AllianceResourceCell* cell = m_cells[row];
        const double received = cell->getValue() * (1 - m_taxPercent * 0.01);
        m_received[row]->setString(CC_ITOA(received));
        total += cell->getLoad();
        if (!changed || changed->getValue() != std::to_string(cell->kind().type))
            others += cell->getLoad();
    }
    trade()->tradeTotal = total;
    trade()->tradeOtherTotal = others;
    updateTradeData(false);
}

void AllianceResourceTradeView::updateChangeStatus(float /*seconds*/)
{
    constexpr int food = 1; // a row
    m_stocks[food]->setString(shortStock(AllianceResourceCell::kinds[food].type));
    m_scrollView->setTouchEnabled(true);
}

bool AllianceResourceTradeView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void AllianceResourceTradeView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    updateTradeData(true);
}

// Sending

void AllianceResourceTradeView::onBtnTradeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_info->pointId == 0)
        return CCCommonUtils::flyText(localText("138063"));
    WorldController* world = WorldController::getInstance();
    const int slots = WorldController::getMaxMarchCount();
    if (world->getCurrentMarchCount() >= slots)
        return world->showMarchAlert(slots);

    ValueArray* resources = ValueArray::create();
    for (const AllianceResourceCell* cell : m_cells)
    {
        ValueDict* entry = ValueDict::create();
        entry->set("v", cell->getValue());
        entry->set("t", cell->kind().type);
        resources->add(entry);
    }
    const WorldMapView* map = WorldMapView::instance();
    request(this, new WorldMarchCommand(m_info->pointId, MarchMethodType::trade, map ? map->getuuid() : "", 1,
                                        nullptr, resources))
        .disables(m_btnTrade)
        .then(&AllianceResourceTradeView::tradeSuccess);
}

void AllianceResourceTradeView::tradeSuccess(ValueDict* /*params*/)
{
    for (AllianceResourceCell* cell : m_cells)
        cell->resetData();
    updateInfo();
    post(ResourceInfo::resourcesUpdate);
    CCCommonUtils::flyHint("", "", localText("115089"), 2);
    PopupViewController::getInstance()->removeAllPopupView();
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, -1, MapType::none);
}

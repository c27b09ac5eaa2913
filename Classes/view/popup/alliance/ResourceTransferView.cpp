/*
 * Carries what transports of resources share: the frame, the rows, the sending and the way to the
 * map afterwards. A derived class calls initFrame and then setRows with a function that creates
 * its rows. While the view is open, a tick refreshes the stocks and a lifted finger has the trade
 * lines worked out anew. sendMarch collects the rows' amounts into one request, and m_isSending
 * marks the time until it is answered.
 */
#include "view/popup/alliance/ResourceTransferView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "model/ResourceInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/ResourceTransferRow.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
using enum RewardController::RewardType;

int ownLevel()
{
    return FunBuildController::getInstance()->getMainCityLv();
}

// Used both to space the rows and to close the gap below them, so the two distances agree.
float rowStep()
{
    return byScreen(83, 180);
}
} // namespace

ResourceTransferView::ResourceTransferView() = default;
ResourceTransferView::~ResourceTransferView() = default;

bool ResourceTransferView::initFrame()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "AllianceResourceTrade");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    else
    {
        // The frame is stretched before fillScrollView, which reads the size of m_scrollNode.
        const float growth = stretchBG(m_viewBg);
        growDownward(m_scrollNode, growth);
        m_buttomNode->moveBy(0, -growth);
    }
    fillScrollView();
    touchesOnStage(this, 0, Swallow::no);
    tickOnStage(this, &ResourceTransferView::updateChangeStatus, 0.1f);
    observeOnStage(this, LogInData::renewed, &ResourceTransferView::onDataRenewed);
    return true;
}

bool ResourceTransferView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The indices follow the order of ResourceTransferRow::kinds, so entry i belongs to row i.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_rateTxt, m_loadTxt, m_infoTxt, m_timeTxt, m_cityNameTxt,
                 m_tradePlayerTxt, m_btnTrade, m_ironNode, m_stoneNode, m_ironTradeNode, m_stoneTradeNode,
                 m_coverNode1, m_coverNode2, m_funNode1, m_funNode2, m_buttomNode, m_scrollNode)
        .as("m_wood", m_stocks[0])
        .as("m_food", m_stocks[1])
        .as("m_iron", m_stocks[2])
        .as("m_stone", m_stocks[3])
        .as("m_tradeWood", m_received[0])
        .as("m_tradeFood", m_received[1])
        .as("m_tradeIron", m_received[2])
        .as("m_tradeStone", m_received[3]);
}

ControlHandler ResourceTransferView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnTradeClick", &ResourceTransferView::onBtnTradeClick);
}

// What it is made of

/** Those that the player's level allows; the first two always. */
int ResourceTransferView::countRows()
{
    // The first test that holds decides, which takes stone to open no earlier than iron. If they
    // open at 10 and 15, level 12 gives 3 rows.
    return ownLevel() >= ResourceTransferRow::openLevel(stone)  ? 4
           : ownLevel() >= ResourceTransferRow::openLevel(iron) ? 3
                                                                : 2;
}

void ResourceTransferView::setRows(const std::function<ResourceTransferRow*(int row)>& create)
{
    // m_cells holds plain pointers to children of m_infoList, so it is emptied together with their
    // removal.
    for (ResourceTransferRow* cell : m_cells)
        cell->removeFromParent();
    m_cells.clear();
    const float top = byScreen(249, 540);
    for (int row = 0; row < countRows(); ++row)
    {
        ResourceTransferRow* cell = create(row);
        cell->setAnchorPoint({0, 0.5f});
        // Row 0 is the top one. With the smaller measures the four stand at 249, 166, 83 and 0.
        cell->setPosition(0, top - static_cast<float>(row) * rowStep());
        m_infoList->addChild(cell);
        m_cells.push_back(cell);
    }
}

/** The lower block closes up to the rows that there are. */
void ResourceTransferView::fillScrollView()
{
    const Size view = m_scrollNode->getContentSize();
    // With 2 of 4 rows and a step of 83, the second block moves up by 166.
    const float shift = static_cast<float>(kinds - countRows()) * rowStep();
    const Point middle(std::trunc(view.width / 2), byScreen(490, 970));
    m_scrollView = scrollIn(m_scrollNode);
    const std::pair<Node*, Point> blocks[] = {{m_funNode1, middle}, {m_funNode2, middle + Point(0, shift)}};
    for (const auto& [block, way] : blocks)
    {
        // A layout may do without one of the blocks.
        if (!block)
            continue;
        // Without cleanup, the block keeps its running actions while it changes parents.
        block->removeFromParent(false);
        block->moveBy(way.x, way.y);
        m_scrollView->addChild(block);
    }
    const Size content = byScreen(Size(640, 840), Size(1536, 1800));
    m_scrollView->setContentSize(content);
    // Starts at the top of the content: a view 600 high over a content of 840 gives an offset of
    // -240.
    m_scrollView->setContentOffset({0, view.height - content.height});
}

void ResourceTransferView::showOpenKinds(int otherLevel)
{
    const int ironLevel = ResourceTransferRow::openLevel(iron);
    const int stoneLevel = ResourceTransferRow::openLevel(stone);
    // The player's own level decides whether a kind is shown, the other end's whether it is
    // covered. If iron opens at 10, levels 12 and 8 show it under its cover.
    m_ironNode->setVisible(ownLevel() >= ironLevel);
    m_ironTradeNode->setVisible(ownLevel() >= ironLevel);
    m_coverNode1->setVisible(otherLevel < ironLevel);
    m_stoneNode->setVisible(ownLevel() >= stoneLevel);
    m_stoneTradeNode->setVisible(ownLevel() >= stoneLevel);
    m_coverNode2->setVisible(otherLevel < stoneLevel);
}

// While the player chooses

void ResourceTransferView::flashLine(const Bound<CCLabelQJ>& line)
{
    // A new flash replaces one that is still running. The targets are absolute, so the line ends
    // green and at scale 1 even if the earlier flash was cut off halfway.
    line->stopAllActions();
    line->runAction(
        Spawn::create(ScaleTo::create(0.1f, 1.05f),
                      Sequence::create(TintTo::create(0.25f, 255, 0, 0), TintTo::create(0.01f, 0, 244, 0),
                                       ScaleTo::create(0.08f, 1))));
}

void ResourceTransferView::holdList()
{
    // Holds only until the next tick of updateChangeStatus, at most about 0.1 seconds, so it has
    // to be called again for as long as the slider is being moved.
    m_scrollView->setTouchEnabled(false);
}

void ResourceTransferView::updateChangeStatus(float /*seconds*/)
{
    showStocks();
    m_scrollView->setTouchEnabled(true);
}

bool ResourceTransferView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Accepts the touch wherever it is, since ccTouchEnded would not be called otherwise. The
    // touch isn't swallowed, so the sliders and the button still get it.
    return true;
}

void ResourceTransferView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    updateTradeData(true);
}

/** A march whose answer was lost may be on its way: the same load isn't offered once more. */
void ResourceTransferView::onDataRenewed(RefObject* /*object*/)
{
    // While a march waits for its own reply, the choice stays and followLost isn't called;
    // tradeSuccess clears the choice then.
    if (!m_isSending && LogInData::shared()->followLost("world.march"))
        chooseAnew();
}

void ResourceTransferView::chooseAnew()
{
    // The rows go back to 0 before updateInfo, so that it starts from an empty choice.
    for (ResourceTransferRow* cell : m_cells)
        cell->resetData();
    updateInfo();
}

// Sending

/** Any touch enables the button again, also while the first march waits for its reply. */
void ResourceTransferView::sendMarch(int point, MarchMethodType method, int resourceMode)
{
    if (m_isSending)
        return;
    WorldController* world = WorldController::getInstance();
    const int slots = WorldController::getMaxMarchCount();
    // With all slots taken, the player gets the alert and nothing is sent; the chosen amounts
    // remain.
    if (world->getCurrentMarchCount() >= slots)
        return world->showMarchAlert(slots);

    ValueArray* resources = ValueArray::create();
    // One entry for each row, also for those at 0: "v" is the amount and "t" the resource's type.
    for (const ResourceTransferRow* cell : m_cells)
    {
        ValueDict* entry = ValueDict::create();
        entry->set("v", cell->getValue());
        entry->set("t", cell->kind().type);
        resources->add(entry);
    }
    const WorldMapView* map = WorldMapView::instance();
    // Without a world map the id is sent empty.
    request(this, new WorldMarchCommand(point, method, map ? map->getuuid() : "", 1, nullptr, resources, -1,
                                        nullptr, -1, {}, resourceMode))
        .locks(m_btnTrade)
        .sets(m_isSending)
        .then(&ResourceTransferView::tradeSuccess);
}

void ResourceTransferView::tradeSuccess(ValueDict* /*params*/)
{
    // The qualified name calls this class's version even where a derived class overrides
    // chooseAnew.
    ResourceTransferView::chooseAnew();
    post(ResourceInfo::resourcesUpdate);
    // This closes the present view too, so what follows uses no members.
    PopupViewController::getInstance()->removeAllPopupView();
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, -1, MapType::none);
}

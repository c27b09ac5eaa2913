/*
 * Lists the kinds of lasting effects, with a countdown bar for those that are running. Whenever
 * the view enters, it goes through rowTexts: a kind with items gets a row and its items are stored
 * in ToolController, while a kind that is only shown gets a row as long as its status lasts. A row
 * reads its own start and end from ToolController's m_statusItems and counts down once a second
 * until the time is up. A tap passes the kind on to the popup that uses the items, which depends
 * on the lists stored here.
 */
#include "view/popup/items/ItemStatusView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/StatusCommands.h"
#include "controller/FreeBuffController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"
#include "model/GlobalData.h"
#include "view/popup/items/UseItemStatusView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
// Effects without items of their own: they are only shown.
constexpr int warFever = 14;
constexpr int exhaustion = 15;
// Row types are one less than type2, so the constants from ToolInfo are lowered here; code that
// looks into ToolController's maps adds the 1 again.
constexpr int freeBuff = ToolInfo::freeBuffStatus - 1;
constexpr int citySkin = ToolInfo::citySkinStatus - 1;

struct RowTexts
{
    int type;
    const char* typeName;
    const char* typedesc;
    const char* descriptionStr; // above the items
};
/** In the order of the list. */
constexpr RowTexts rowTexts[] = {
    {citySkin, "101455", "101456", "101457"}, {0, "101400", "101440", "137435"},
    {1, "101401", "101421", "137432"},        {2, "101402", "101422", "137433"},
    {3, "101403", "101423", "101446"},        {5, "101405", "101425", "101447"},
    {6, "101412", "101434", "101449"},        {7, "101406", "101441", "137434"},
    {13, "101413", "101442", "101450"},       {freeBuff, "10004420", "10004422", "10004423"},
    {warFever, "101414", "101436", ""},       {exhaustion, "101415", "101437", ""},
};

// An unknown type yields a row of empty texts, so callers need no null check. Both the table and
// that row are static, so the reference stays valid.
const RowTexts& textsOf(int type)
{
    static constexpr RowTexts none{-1, "", "", ""};
    for (const RowTexts& row : rowTexts)
        if (row.type == type)
            return row;
    return none;
}

std::string textOrNone(const char* id)
{
    return *id ? localText(id) : "";
}

/** Of those that are only shown; 0 for the others. */
int statusIdOf(int type)
{
    return type == warFever ? 501051 : type == exhaustion ? 501050 : 0;
}

bool isOnlyShown(int type)
{
    return statusIdOf(type) != 0;
}

// A status without a recorded end counts as not running, and so does one that ends at this very
// moment.
bool isAtWork(int statusId)
{
    const auto& ends = GlobalData::shared()->statusEndTimes;
    const auto end = ends.find(statusId);
    return end != ends.end() && end->second > worldTime();
}
} // namespace

// A kind of effect

ItemStatusTypeCell* ItemStatusTypeCell::create(int rowType)
{
    return createWith<ItemStatusTypeCell>(&ItemStatusTypeCell::init, rowType);
}

bool ItemStatusTypeCell::init(int rowType)
{
    useSheets(this, {504});
    loadSheets({1000});
    loadLayout(this, "ItemStatusTypeCell02", byScreen(Size(605, 155), Size(1496, 300)));
    // Needs the layout to be loaded, because it writes to the bound labels and nodes.
    setType(rowType);
    observeOnStage(this, ToolController::statusTimeChange, &ItemStatusTypeCell::resetTime);
    tickOnStage(this, &ItemStatusTypeCell::updateTime);
    return true;
}

bool ItemStatusTypeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_receiveGlow, m_nameTxt, m_descTxt, m_timeTxt, m_iconNode, m_barNode, m_sprArrow,
                 m_progress, m_cellBG, m_clickNode, m_mainNode, m_barRight);
}

void ItemStatusTypeCell::onEnter()
{
    CCAniNode::onEnter();
    freshData();
}

// Runs at creation and again through setData when a row gets another type. Each step must
// therefore replace what the previous type left behind, such as its icon, its particles or a
// stopped tick.
void ItemStatusTypeCell::setType(int rowType)
{
    m_type = rowType;
    const RowTexts& texts = textsOf(rowType);
    m_nameTxt->setString(textOrNone(texts.typeName));
    m_descTxt->setString(textOrNone(texts.typedesc));
    m_sprArrow->setVisible(!isOnlyShown(rowType));
    showIcon();
    addBarParticles();
    startTick();
    arrange();
}

void ItemStatusTypeCell::showIcon()
{
    const int size = byScreen(92, 140);
    m_iconNode->removeAllChildren();
    // City skins take a fixed picture too: their list may hold nothing but the record that
    // getTypeArray adds, and that one has no id to make an icon from.
    if (m_type == citySkin || isOnlyShown(m_type))
    {
        const char* icon = m_type == warFever     ? "501051_status.png"
                           : m_type == exhaustion ? "501050_status.png"
                                                  : "cityskin_status.png";
        // The order matters: the icon is added after tool_2.png and so lies on top of it.
        for (const char* picture : {"tool_2.png", icon})
            m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), size));
        return;
    }
    // The first item lends its icon to the whole kind. onEnterUpdate fills these lists before it
    // reloads the table; with no list or an empty one the icon node stays empty.
    const ValueArray* items = ToolController::getInstance()->m_statusItemLists[m_type + 1];
    if (items && items->count() > 0)
        CCCommonUtils::createGoodsIcon(CCCommonUtils::castDict(items->get(0))->getInt("id"), m_iconNode,
                                       {static_cast<float>(size), static_cast<float>(size)});
}

void ItemStatusTypeCell::addBarParticles()
{
    constexpr int particlesTag = 100;
    // The tag finds the particles of an earlier call, which would otherwise pile up each time the
    // type is set.
    m_barNode->removeChildByTag(particlesTag);
    playTimeline("loop");
    m_barParticles = Node::create();
    addParticles(m_barParticles, "Loading_", 3);
    m_barNode->addChild(m_barParticles, 0, particlesTag);
}

void ItemStatusTypeCell::arrange()
{
    // Off HD, this kind only gets a lower bar, at 30 instead of 40.2; its background and main node
    // are left as they are.
    if (m_type == exhaustion && !isHD())
    {
        m_barNode->setPositionY(30);
        return;
    }
    m_cellBG->setContentSize(byScreen(Size(604, 155), Size(1496, 300)));
    if (isHD())
        return;
    m_mainNode->setPositionY(0);
    m_barNode->setPositionY(40.2f);
}

/** Without an effect it ends by itself, at its first tick. */
void ItemStatusTypeCell::startTick()
{
    freshData();
    schedule(&ItemStatusTypeCell::updateTime, 1);
}

void ItemStatusTypeCell::updateTime(float /*seconds*/)
{
    freshData();
}

void ItemStatusTypeCell::resetTime(RefObject* type2)
{
    // The notification carries a type2, so a 3 restarts the row of type 2 and leaves the others
    // alone. Restarting is needed because freshData stops the tick once an effect is over.
    if (numberIn(type2, -1) == m_type + 1)
        startTick();
}

void ItemStatusTypeCell::freshData()
{
    m_leftTime = 0;
    int total = 0;
    const auto& active = ToolController::getInstance()->m_statusItems;
    if (const auto status = active.find(m_type + 1); status != active.end() && status->second)
    {
        // The times are in milliseconds. An effect that began 30000 ago and ends in 90000 gives 90
        // seconds left of a total of 120, so the bar is filled to 0.75.
        const double end = status->second->getDouble("endTime");
        m_leftTime = static_cast<int>((end - WorldController::getInstance()->getTime()) / 1000);
        total = static_cast<int>((end - status->second->getDouble("startTime")) / 1000);
    }
    // Passed on before the check below, so the controller also learns when the time has run out.
    if (m_type == freeBuff)
        FreeBuffController::getInstance()->m_freeBuffTime = m_leftTime;

    // The time left may be negative when an ended status is still in the map; that is treated like
    // no effect, and the text shows 0.
    const bool isRunning = m_leftTime > 0;
    m_barNode->setVisible(isRunning);
    m_receiveGlow->setVisible(isRunning);
    m_timeTxt->setString(localText("105805", {CC_SECTOA(isRunning ? m_leftTime : 0)}));
    if (!isRunning)
    {
        m_progress->setScaleX(0);
        unschedule(&ItemStatusTypeCell::updateTime);
        return;
    }
    // The lower bound of 1 prevents a division by zero for an effect shorter than a second, and
    // the upper bound keeps the bar within its frame if more time is left than the total.
    const float left =
        std::min(1.0f, static_cast<float>(static_cast<double>(m_leftTime) / std::max(total, 1)));
    m_progress->setScaleX(left);
    // The right end piece belongs to a full bar only, so it vanishes once the fill drops to 0.99.
    m_barRight->setVisible(left > 0.99f);
    // The particles follow the end of the fill: with a width of 200 and 0.75 left they sit 150 to
    // the right of the bar's position.
    if (m_barParticles)
        m_barParticles->setPosition(m_progress->getPositionX() + m_progress->getContentSize().width * left,
                                    m_barRight->getPositionY());
}

// The list's row

NewItemStatusTypeCell* NewItemStatusTypeCell::create(int rowType)
{
    return createWith<NewItemStatusTypeCell>(&NewItemStatusTypeCell::init, rowType);
}

bool NewItemStatusTypeCell::init(int rowType)
{
    m_row = ItemStatusTypeCell::create(rowType);
    addChild(m_row);
    return true;
}

void NewItemStatusTypeCell::setData(int rowType)
{
    m_row->setType(rowType);
}

// The view

ItemStatusView* ItemStatusView::create()
{
    return createWith<ItemStatusView>(&ItemStatusView::init);
}

bool ItemStatusView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({1000});
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "ItemStatusView02");
    setTitleName(localText("102282"));
    if (isHD())
        setContentSize(Director::shared()->getWinSize());

    if (!isHD())
    {
        // Measured before the background is stretched, so that the list can grow by the same
        // amount: from 700 to 900 it gains 200.
        const int height = static_cast<int>(m_viewBg->getContentSize().height);
        changeBGMaxHeight(m_viewBg);
        const int added = static_cast<int>(m_viewBg->getContentSize().height) - height;
        growDownward(m_infoList, static_cast<float>(added));
    }
    // Both functions read m_rows when they are called, so a change of the rows only needs a
    // reloadData. The rows are still empty here and are filled on entering.
    m_table = ListView::in(
        m_infoList, byScreen(Size(610, 155), Size(1496, 300)), [this] { return m_rows.size(); },
        [this](int i) { return m_table->cell<NewItemStatusTypeCell>(m_rows[i]); });
    m_table->setTouchPriority(3);
    m_table->onTap([this](int i) { openItems(m_rows[i]); });
    return true;
}

bool ItemStatusView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_viewBg, m_infoList);
}

void ItemStatusView::onEnter()
{
    PopupBaseView::onEnter();
    onEnterUpdate();
}

/** The popup that uses the items reads the lists that are made here. */
void ItemStatusView::onEnterUpdate()
{
    m_rows.clear();
    auto& lists = ToolController::getInstance()->m_statusItemLists;
    lists.clear();
    for (const RowTexts& row : rowTexts)
    {
        // These kinds have no items to store; their row depends on the end time of their status
        // alone.
        if (isOnlyShown(row.type))
        {
            if (isAtWork(statusIdOf(row.type)))
                m_rows.push_back(row.type);
            continue;
        }
        ValueArray* items = getTypeArray(row.type + 1);
        // Stored even when empty, although only a kind with at least one item gets a row.
        lists[row.type + 1] = items;
        if (items->count() > 0)
            m_rows.push_back(row.type);
    }
    m_table->reloadData();
    // The table already shows what is known locally. Success and failure both end in updateInfo,
    // which redraws the rows but doesn't choose them anew; that happens at the next entry.
    request(this, new ShowStatusItemCommand())
        .orElse(&ItemStatusView::updateInfo)
        .then(&ItemStatusView::updateInfo);
}

void ItemStatusView::updateInfo(RefObject* /*result*/)
{
    m_table->reloadData();
}

ValueArray* ItemStatusView::getTypeArray(int type2)
{
    ValueArray* items = CCCommonUtils::getTypeArray(type2);
    // With a skin set, this extra record at the end keeps the list from being empty, so the city
    // skin row appears even if the player holds no skin items.
    if (type2 == ToolInfo::citySkinStatus && !ToolController::getInstance()->getMaincitySkin().empty())
    {
        ValueDict* running = ValueDict::create();
        running->set("customskin", "customskin");
        items->add(running);
    }
    return items;
}

void ItemStatusView::openItems(int rowType)
{
    if (isOnlyShown(rowType))
        return;
    const RowTexts& texts = textsOf(rowType);
    // Adding 1 gives the type2 under which onEnterUpdate stored the items of this row.
    if (auto* view = UseItemStatusView::create(rowType + 1, textOrNone(texts.typeName),
                                               textOrNone(texts.descriptionStr)))
        openPanel(view);
}

/*
 * Puts the minimap together and keeps its title up to date. The work is done in one pass by init:
 * layers and viewport come first, since they settle the centre by which the rest is placed, then
 * the buttons, signposts and settings panel, and after them the map, the markers, the title and
 * the legend. While the view is on stage, update rebuilds the title whenever the state of the
 * throne changes and rewrites the countdown. The switches of the settings panel start transparent
 * and take touches only once they have some opacity.
 */
#include "scene/world/MinimapView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ZVViewport.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/AllianceManager.h"
#include "controller/DynamicResourceController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "scene/world/KingdomMaps.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr const char* packName = "miniMapView";
constexpr float titleLineWidth = 312;
constexpr float padScale = 1.5f; // of the map, the title and the legend

float buttonScale()
{
    return byScreen(1, 2);
}

// Asked anew at each use; update compares it with m_shownThrone to notice a change.
WorldActivityState throneState()
{
    return WorldController::getInstance()->getKingActivityStateByType(WorldActivityType::throne);
}

// The result is a text id for localText, not the text itself. addActivityLine is reached only when
// the state is not none.
const char* captionOf(WorldActivityState state)
{
    switch (state)
    {
    case WorldActivityState::announced:
        return "110087";
    case WorldActivityState::open:
        return "110086";
    case WorldActivityState::running:
        return "110085";
    default:
        return "";
    }
}

/** It begins at its position. */
template <class Label>
Label* addText(Node* parent, Label* label, const Color3B& colour, int z = 0)
{
    // With the anchor at the middle of the left edge, callers can line texts up by adding widths
    // to x.
    label->setColor(colour);
    label->setAnchorPoint({0, 0.5f});
    label->setAlignment(HorizontalAlignment::left);
    label->setVerticalAlignment(VerticalAlignment::center);
    parent->addChild(label, z);
    return label;
}

/** Adds it above the rows so far, whose extent it widens and raises. */
void addLegendRow(Node* legend, const char* textId, const char* picture, float iconShare, Size& extent)
{
    constexpr int iconBox = 40;
    constexpr int margin = 5;
    constexpr int gap = 3;
    // The share shrinks the picture but not its column: 0.8 gives an icon of 32, still centred in
    // the 40 kept for it, so the texts of all rows begin at x = 50.
    const int iconSize = static_cast<int>(iconBox * iconShare);
    Sprite* icon = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), iconSize);
    legend->addChild(icon, 2);
    CCLabelQJ* label = addText(legend, CCLabelQJ::create(localText(textId)), {221, 221, 221}, 2);

    const Size text = label->getShownSize();
    // An icon of 40 beside a lower text makes a row of 46. Starting from an extent of 10, its
    // middle lies at 33 and the next row begins at 56.
    const int height = std::max(static_cast<int>(text.height), iconSize) + 2 * gap;
    const float middle = extent.height + static_cast<float>(height / 2);
    icon->setPosition(iconBox / 2 + margin, middle);
    label->setPosition(2 * margin + iconBox, middle);
    extent.width = std::max(extent.width, std::trunc(text.width) + static_cast<float>(iconSize + 3 * margin));
    extent.height += static_cast<float>(height);
}
} // namespace

MinimapInfo* MinimapInfo::create()
{
    return createWith<MinimapInfo>(&MinimapInfo::init);
}

MinimapView* MinimapView::create(int kingdomId)
{
    return createWith<MinimapView>(&MinimapView::init, kingdomId);
}

// The counterpart of the call in init, which names the same pack with the other flag.
MinimapView::~MinimapView()
{
    DynamicResourceController::getInstance()->loadNameTypeResource(packName, true);
}

// The order matters. The marker info and the layers must exist before anything is marked,
// createViewport sets the centre that the signposts use, the settings panel takes its height from
// the back button, and addLegend touches the member switch that the panel has made.
bool MinimapView::init(int kingdomId)
{
    PopupBaseView::init();
    m_serverId = kingdomId;
    setIsHDPanel(true);
    DynamicResourceController::getInstance()->loadNameTypeResource(packName, false);
    useSheets(this, {208});
    modelLayer()->setTouchEnabled(false);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);

    m_minimapInfo = MinimapInfo::create();
    m_minimapInfo->selfIndex =
        WorldController::getIndexByPoint(WorldController::getInstance()->selfCityPoint);
    createLayers();
    createViewport();

    m_titleNode = Node::create();
    m_titleNode->setScale(byScreen(1, padScale));
    m_titleNode->setPosition(window.width / 2, window.height - 40);
    addChild(m_titleNode, 0, titleTag);
    m_backBtn = addBackButton(this);
    // Hangs below the back button by a distance that grows with the buttons.
    m_serverListBtn =
        addCornerButton(this, "diqiu.png", m_backBtn->getPosition() - Point(0, 120 * buttonScale()));
    createSignposts();
    createSettingPanel();
    // Lies on the server list button and stays hidden until loadingIconRun.
    m_loadingIcon = addSpriteAt(this, "loading_1.png", m_serverListBtn->getPosition());
    m_loadingIcon->setScale(buttonScale());
    m_loadingIcon->setVisible(false);

    initMap();
    addEdge(0, 0);
    getCurrentServerData();
    showSelfCity();
    onShowMarkLine();
    addRelic();
    getData();
    addTitle();
    addLegend();
    // Fills in the countdown at once, which would otherwise show its placeholder until the first
    // scheduled update. The argument is not used.
    update(1);

    observeOnStage(this, GetAllianceMemberPointCommand::memberPointBack, &MinimapView::onMemberDataBack,
                   Missed::forget);
    observeOnStage(this, AllianceManager::markLineChange, &MinimapView::onShowMarkLine);
    touchesOnStage(this, 1, Swallow::yes);
    lockWorldMapOnStage(this);
    return true;
}

void MinimapView::createLayers()
{
    m_mapNode = Node::create();
    addChild(m_mapNode);
    const auto layer = [this](auto* node, int z)
    {
        m_mapNode->addChild(node, z);
        return node;
    };
    // The z values fix what covers what: zone captions lie over the belts, markers over both, and
    // the rally flag over everything else in the map layer.
    m_tileBatch = layer(createBatchOf("minimap_1.png"), 1);
    m_edgeBatch = layer(createBatchOf("edge_light_0.png"), 2);
    m_arrowNode = layer(Node::create(), 3);
    m_beltBatch = layer(createBatchOf("resource_belt.png"), 4);
    m_resourceFrameNode = layer(Node::create(), 5);
    m_resourceTextNode = layer(Node::create(), 6);
    m_cityBatch = layer(createBatchOf("position_city.png"), 7);
    m_markLayer = layer(Node::create(), 40);
    // Gets no parent here; onShowMarkLine adds it when there is a rally point, and until then
    // isInside refuses its touches.
    m_markLineNode = Node::create();
}

void MinimapView::createViewport()
{
    const Size scene(1920, byScreen(1160, 1400));
    const float scale = byScreen(1, padScale);
    // The middle of the scene, (960, 580) or (960, 700) depending on the screen. Signposts, zones
    // and captions are all placed from it, so it must be set before them.
    m_center = {scene.width / 2, scene.height / 2};
    m_mapNode->setScale(scale);

    m_viewPort = ZVViewport::create();
    m_viewPort->setViewPortTarget(m_mapNode);
    m_viewPort->setSceneSize(static_cast<int>(scene.width), static_cast<int>(scene.height));
    m_viewPort->zoomEnabled = false;
    // Equal limits pin the zoom to the scale that the map layer already has.
    m_viewPort->setZoomLimitationMin(scale);
    m_viewPort->setZoomLimitationMax(scale);
    m_viewPort->setWorldBound({{}, scene});
    m_viewPort->setTouchDelegate(this);
    addChild(m_viewPort);
}

void MinimapView::createSignposts()
{
    // In the order of the directions
    constexpr Point offsets[] = {{452, 309}, {452, -309}, {-452, 309}, {-452, -309}};
    // Entry 0 belongs to Direction::right, whose value is 1, and points to the upper right. With
    // the centre at (960, 580) its arrow stands at (1412, 889).
    for (size_t i = 0; i < m_signposts.size(); ++i)
    {
        Signpost& post = m_signposts[i];
        const bool pointsUp = offsets[i].y > 0;
        const Point place = m_center + offsets[i];
        post.arrow = addSpriteAt(m_arrowNode, pointsUp ? "minimap_arrow1.png" : "minimap_arrow2.png", place);
        post.arrow->setFlipX(offsets[i].x < 0);
        // The name plate sits 10 beyond the upper edge of an arrow that points up, but right on
        // the lower edge of one that points down.
        const float half = post.arrow->getContentSize().height / 2;
        post.background =
            addSpriteAt(m_arrowNode, "minimap_serBg.png", place + Point(0, pointsUp ? half + 10 : -half));
        post.background->setOpacity(115);
    }
    // A loop of its own adds the labels after all the pictures; with equal z the later child is
    // drawn on top, so no plate or arrow covers a name.
    for (Signpost& post : m_signposts)
    {
        post.label = CCLabelQJ::create();
        m_arrowNode->addChild(post.label);
    }
}

/** All of it starts transparent. The eye that would open it is not offered. */
void MinimapView::createSettingPanel()
{
    const float scale = buttonScale();
    const bool isInAlliance = player().isInAlliance();
    m_settingNode = Node::create();
    addChild(m_settingNode);
    m_settingBtn = addSpriteAt(this, "d-biyan.png", {});
    m_settingBtn->setScale(scale);
    m_settingBtn->setVisible(false);

    const float width = m_settingBtn->getContentSize().width;
    // The visible area is narrower than the window by the origin on either side, so this is its
    // right edge.
    const float right = Director::shared()->getWinSize().width - Director::shared()->getVisibleOrigin().x;
    const float padMargin = byScreen(0, width / 3);
    m_settingNode->setPosition(right - width - padMargin, m_backBtn->getPositionY() + 5);
    // The panel's own x runs from 0 to the button's width, so half of that centres the button on
    // the switches.
    m_settingBtn->setPosition(m_settingNode->getPosition() + Point(width / 2, 0));

    NineSprite* background = CCLoadSprite::createScale9Sprite("shu-hei.png");
    background->setAnchorPoint({0.5f, 0});
    background->setPreferredSize({width * 0.8f, 323 * scale});
    // One background serves both cases: at scale 1 its height of 323 shrinks to about 258 for two
    // switches and about 162 for one.
    background->setScaleY((isInAlliance ? 0.8f : 0.5f) * scale);
    background->setPosition(width / 2, 0);
    // This opacity is what isSettingOpen reads, so 0 means that the panel starts closed.
    background->setOpacity(0);
    m_settingNode->addChild(background, 0, settingBackgroundTag);

    const Size touchSize(width, 80 * scale);
    // Without an alliance the member switch stays empty, and its null button makes takes() refuse
    // every touch.
    if (isInAlliance)
        m_memberSwitch =
            addSwitch("alliances_help.png", {width / 2, 110 * scale}, touchSize, memberSwitchTag);
    // The resource switch moves down to the lower place when there is no member switch.
    const float resourceY = isInAlliance ? 200 : 110;
    m_resourceSwitch = addSwitch("ziyuan.png", {width / 2, resourceY * scale}, touchSize, resourceSwitchTag);
}

MinimapView::Switch MinimapView::addSwitch(const char* icon, const Point& position, const Size& touchSize,
                                           int firstTag)
{
    // The three parts get consecutive tags from firstTag on, which showSettingNode relies on to
    // fade them. They have to start transparent like the background.
    const auto addPart = [&](const char* frame, int tag)
    {
        Sprite* part = addSpriteAt(m_settingNode, frame, position);
        part->setScale(buttonScale());
        part->setOpacity(0);
        part->setTag(tag);
        return part;
    };
    Switch made;
    made.button = addPart("Btn_shoucang.png", firstTag);
    // Its alpha is 0, so it is never seen, and it has no tag, so the fades pass it by.
    made.touchArea = LayerColor::create({255, 0, 0, 0}, touchSize.width, touchSize.height);
    // A layer is placed by its lower left corner: around (50, 110) an area of 100 by 80 starts at
    // (0, 70).
    made.touchArea->setPosition(position - Point(touchSize.width, touchSize.height) / 2);
    m_settingNode->addChild(made.touchArea);
    addPart(icon, firstTag + 1);
    made.forbidden = addPart("forbidden.png", firstTag + 2);
    made.forbidden->setAnchorPoint({1, 0});
    // The anchor makes this the cross's right edge. With a button 60 wide and a cross 30 wide it
    // lies 30 to the right of the switch's middle.
    made.forbidden->setPositionX(position.x + made.button->getContentSize().width -
                                 made.forbidden->getContentSize().width);
    return made;
}

// The touch area alone is not enough, because it stays in place while the panel is closed; the
// button's opacity tells whether the switch can be seen.
bool MinimapView::Switch::takes(Touch* touch) const
{
    return button && button->isVisible() && button->getOpacity() != 0 && isInside(touchArea, touch);
}

// A node without a parent is not on the screen and takes no touch.
bool MinimapView::isInside(Node* node, Touch* touch)
{
    return node->getParent() && isTouchInside(node, touch);
}

bool MinimapView::showsHome() const
{
    return m_serverId == player().serverId;
}

void MinimapView::onEnter()
{
    PopupBaseView::onEnter();
    GlobalData::shared()->minimapOpen = true;
    scheduleUpdate();
}

// Undoes onEnter in reverse order, with the base class last.
void MinimapView::onExit()
{
    unscheduleUpdate();
    GlobalData::shared()->minimapOpen = false;
    PopupBaseView::onExit();
}

// The title bar

void MinimapView::addTitle()
{
    // Starts from nothing each time, since update calls this again when the state of the throne
    // changes.
    m_titleNode->removeAllChildren();
    addTitleFrame(m_titleNode, {}, 0.45f);
    // Read right after addTitleFrame, while the first child is still a piece of the frame.
    const float quarterHeight = m_titleNode->getChildren().front()->getContentSize().height;
    const ServerListInfo* kingdom = findKingdom(m_serverId);
    m_titleLabel = CCLabelQJ::create(kingdom ? kingdom->name : localText("108758"), 24);
    m_titleLabel->setColor({220, 180, 90});
    m_titleNode->addChild(m_titleLabel);

    // The height below which the next line hangs. A piece 60 high gives -15, and a king's plate 30
    // high then lowers it to -45.
    int top = static_cast<int>(15 - quarterHeight / 2);
    if (kingdom && !kingdom->kingName.empty())
        top = addKingLine(*kingdom, top);
    // Noted even when no line is added for it; otherwise update would rebuild the title again and
    // again.
    m_shownThrone = throneState();
    if (showsHome() && m_shownThrone != WorldActivityState::none)
        addActivityLine(top);
}

int MinimapView::addKingLine(const ServerListInfo& kingdom, int top)
{
    constexpr Color3B gold(255, 194, 3);
    Sprite* plate = addSpriteAt(m_titleNode, "name_bg.png", {});
    const Size plateSize = plate->getContentSize();
    const float y = static_cast<float>(top) - plateSize.height / 2;
    plate->setScaleX(titleLineWidth / plateSize.width);
    plate->setPositionY(y);

    CCLabelQJ* caption = addText(m_titleNode, CCLabelQJ::create(localText("110025", {""}), 18), gold);
    const std::string king = nameWithAlliance(kingdom.abbr, kingdom.kingName);
    CCLabelQJTTF* name = addText(m_titleNode, CCLabelQJTTF::create(king, 24), gold);
    const int captionWidth = static_cast<int>(caption->getShownSize().width);
    // The content size leaves out the label's own scale, so that is multiplied in.
    const int nameWidth = static_cast<int>(name->getContentSize().width * name->getOriginScaleX());
    caption->setPosition(-titleLineWidth / 2 + 30, y);
    name->setPosition(caption->getPositionX() + 5 + static_cast<float>(captionWidth), y);

    if (!kingdom.banner.empty() && CCCommonUtils::isShowFlagForChinese())
    {
        Sprite* flag = addSpriteAt(m_titleNode, flagCodeOf(kingdom.banner) + ".png", {});
        flag->setScale(0.25f);
        // Widths of 80 and 120 give 100, so the flag's left edge stands at 120. The flag must be
        // scaled before its box is measured.
        const float half = static_cast<float>((captionWidth + nameWidth) / 2);
        flag->setPosition(half + flag->boundingBox().size.width / 2 + 20, y);
    }
    return static_cast<int>(static_cast<float>(top) - plateSize.height);
}

void MinimapView::addActivityLine(int top)
{
    float y = 0;
    // One picture drawn twice makes the bar: the right half begins at the middle and the mirrored
    // left half ends there. Each is stretched to 156, half of the line's width.
    for (const bool isLeft : {false, true})
    {
        Sprite* half = addSpriteAt(m_titleNode, "UI_facebook_title.png", {});
        y = static_cast<float>(top) - half->getContentSize().height / 2;
        half->setScaleX(titleLineWidth / half->getContentSize().width / 2);
        half->setFlipX(isLeft);
        half->setAnchorPoint({isLeft ? 1.f : 0.f, 0.5f});
        half->setPositionY(y);
    }
    CCLabelQJ* caption =
        addText(m_titleNode, CCLabelQJ::create(localText(captionOf(throneState())), 20), {241, 15, 115});
    m_countdownLabel = addText(m_titleNode, CCLabelQJ::create("00:00:00", 20), {255, 242, 201});
    caption->setPosition(-titleLineWidth / 2 + 50, y);
    m_countdownLabel->setPosition(caption->getPositionX() + 5 + std::trunc(caption->getShownSize().width), y);
}

void MinimapView::update(float /*seconds*/)
{
    if (throneState() != m_shownThrone)
        addTitle();
    // The label is null until addActivityLine has run once.
    if (!player().isInSelfServer() || throneState() == WorldActivityState::none || !m_countdownLabel)
        return;
    const WorldController* world = WorldController::getInstance();
    const auto activity = world->worldActivities.find(WorldActivityType::throne);
    if (activity == world->worldActivities.end())
        return;
    // A running fight counts down to its end, any other state to its start.
    const double end =
        throneState() == WorldActivityState::running ? activity->second.endTime : activity->second.startTime;
    // The times are in milliseconds: 65500 left gives 65.5, shown as 65 seconds. Once the moment
    // has passed, the count stays at 0 until the state changes.
    const double secondsLeft = std::max(0.0, (end - world->getTime()) / 1000);
    m_countdownLabel->setString(CCCommonUtils::timeLeftToCountDown(static_cast<int>(secondsLeft)));
}

// The legend, and small things

void MinimapView::addLegend()
{
    // The legend is built only once; later calls leave it as it is.
    if (getChildByTag(legendTag))
        return;
    Node* legend = Node::create();
    legend->setScale(byScreen(1, padScale));
    addChild(legend, 0, legendTag);

    // The 10 is the margin below the lowest row. Rows stack upward, so the one added last, for the
    // own city, is on top.
    Size extent(0, 10);
    if (player().isInAlliance())
    {
        addLegendRow(legend, "115357", "position_territory.png", 1, extent);
        addLegendRow(legend, "110099", "position_alli.png", 0.8f, extent);
        addLegendRow(legend, "103756", "position_lord.png", 1, extent);
    }
    addLegendRow(legend, "108678", "position_city.png", 1, extent);
    extent = {extent.width + 15, extent.height + 10};

    // Its size is known only after the rows, so it comes last but gets z 1, below their 2.
    NineSprite* background = CCLoadSprite::createScale9Sprite("technology_11.png");
    background->setAnchorPoint({0, 0});
    background->setPreferredSize(extent);
    legend->addChild(background, 1);
    legend->setPosition((Director::shared()->getWinSize().width - extent.width) / 2,
                        Director::shared()->getVisibleOrigin().y + 20);

    if (!m_showMembers)
        return;
    showLegendEffect();
    // Members are shown from the start, so their switch must not begin crossed out. The cross is
    // null without an alliance.
    if (m_memberSwitch.forbidden)
        m_memberSwitch.forbidden->setVisible(false);
}

void MinimapView::addRelic()
{
    // The marker is tagged with the throne's tile, which setAllianceMemeberVisible passes over
    // when it hides the members.
    addCity(WorldController::getIndexByPoint(WorldController::centreTile), Marker::relic);
}

void MinimapView::loadingIconRun()
{
    m_loadingIcon->setVisible(true);
    m_loadingIcon->runAction(RepeatForever::create(RotateTo::create(0.5f, 720)));
}

void MinimapView::loadingIconStopRun()
{
    m_loadingIcon->setVisible(false);
    // The rotation repeats forever and ends only here.
    m_loadingIcon->stopAllActions();
}

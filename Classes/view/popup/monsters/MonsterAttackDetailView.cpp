#include "view/popup/monsters/MonsterAttackDetailView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/WorldTileCommands.h"
#include "controller/LocalController.h"
#include "controller/MazeController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "model/GlobalData.h"
#include "model/MonsterSearchResultInfo.h"
#include "model/ServerTime.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr float fullBar = 560;
constexpr int stepSeconds = 180;
constexpr int flagsTag = 2000;
constexpr int flagLabelsTag = 1000;

struct FlagLook
{
    const char* frame;
    Color3B numberColor;
};
constexpr FlagLook passedFlag{"NewWorldMonsterView_qi_cheng.png", {239, 167, 42}};
constexpr FlagLook currentFlag{"NewWorldMonsterView_qi_hong.png", {219, 197, 76}};
constexpr FlagLook comingFlag{"NewWorldMonsterView_qi_hui.png", {255, 235, 199}};

int resultCount()
{
    return WorldController::getInstance()->detailEntries->count();
}

std::string rowText(int row)
{
    if (row >= resultCount())
        return localText("108658");
    return static_cast<MonsterSearchResultInfo*>(WorldController::getInstance()->detailEntries->get(row))
        ->text;
}

constexpr float rowWidth = 580;

CCLabelQJ* createRowLabel(const std::string& text)
{
    CCLabelQJ* label = CCLabelQJ::create(text, 22.f);
    label->setDimensions({rowWidth, 0});
    return label;
}

SpriteBatch* createMazeBatch()
{
    return SpriteBatch::createWithTexture(CCLoadSprite::loadResource("maze_1.png")->getTexture());
}
} // namespace

// A row

TextCell* TextCell::create(const std::string& text, bool isLast)
{
    return createWith<TextCell>(&TextCell::init, text, isLast);
}

Size TextCell::sizeFor(const std::string& text)
{
    const CCLabelQJ* label = createRowLabel(text);
    return {rowWidth, std::trunc(label->getShownSize().height)};
}

bool TextCell::init(const std::string& text, bool isLast)
{
    m_label = createRowLabel("");
    m_label->setAnchorPoint({0, 0});
    m_label->setColor({77, 37, 0});
    addChild(m_label);
    setData(text, isLast);
    whileOnStage([this] { scheduleUpdate(); }, [this] { unscheduleUpdate(); });
    return true;
}

void TextCell::setData(const std::string& text, bool isLast)
{
    m_text = text;
    m_isLast = isLast;
    m_frames = 0;
    m_label->setString(text);
    update(1);
}

void TextCell::update(float /*seconds*/)
{
    if (!m_isLast)
        return;
    const int dots = m_frames / 8 + 1;
    m_frames = (m_frames > 46 ? 0 : m_frames) + 1;
    m_label->setString(m_text + std::string(dots, '.'));
}

// The view

MonsterAttackDetailView* MonsterAttackDetailView::create(unsigned index)
{
    return createWith<MonsterAttackDetailView>(&MonsterAttackDetailView::init, index);
}

bool MonsterAttackDetailView::init(unsigned index)
{
    PopupBaseView::init();
    m_index = index;
    useSheets(this, {8});
    setIsHDPanel(true);
    loadLayout(this, "NewworldMonsterView");

    const float designHeight = byScreen(852, 2048);
    const int added = static_cast<int>(Director::shared()->getWinSize().height - designHeight);
    const int halfOfIt = added / 2;
    m_upNode->moveBy(0, added);
    m_bgContainer->moveBy(0, halfOfIt);
    setTitleName(localText("108655"));
    CCCommonUtils::setButtonTitle(m_returnBtn, localText("108660"));
    observeOnStage(this, WorldController::explorationChange, &MonsterAttackDetailView::onDataBack);

    if (resultCount() == 0 || !WorldController::getInstance()->isDetailReceived)
        requestDetail();
    else
        initView(nullptr);
    return true;
}

bool MonsterAttackDetailView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_progressLabel, m_returnBtn, m_timeLabel, m_upNode, m_downNode, m_scrollContainer,
                 m_bgContainer, m_cdProgress);
}

ControlHandler MonsterAttackDetailView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onReturnClick", &MonsterAttackDetailView::onReturnClick);
}

// Data

void MonsterAttackDetailView::requestDetail()
{
    const WorldCityInfo* camp = WorldController::getInstance()->findTile(m_index);
    const int serverId = camp ? camp->serverId : player().currentServerId;
    request(this, new WorldDetailCommand(m_index, serverId))
        .orElse(&MonsterAttackDetailView::initView)
        .then(&MonsterAttackDetailView::initView);
}

void MonsterAttackDetailView::initView(RefObject* /*result*/)
{
    m_results = ListView::in(
        m_scrollContainer, {600, 30}, [] { return resultCount() + 1; },
        [this](int row) { return m_results->cell<TextCell>(rowText(row), row == resultCount()); });
    m_results->setCellSizes([](int row) { return TextCell::sizeFor(rowText(row)); });
    m_results->setTouchPriority(3);
    m_results->reloadData();

    schedule(&MonsterAttackDetailView::updateViewTime, 1);
    MazeController::getInstance()->resetOpenIdx();
    updateViewTime(0);
    refreshMaze();
    alternateLabels();
}

/** Time and progress share their place. */
void MonsterAttackDetailView::alternateLabels()
{
    constexpr float beat = 1.5f;
    m_timeLabel->setOpacity(255);
    m_timeLabel->runAction(RepeatForever::create(Sequence::create(
        FadeOut::create(beat), DelayTime::create(3 * beat), FadeIn::create(beat), DelayTime::create(beat))));
    m_progressLabel->setOpacity(0);
    m_progressLabel->runAction(RepeatForever::create(
        Sequence::create(DelayTime::create(beat), FadeIn::create(beat), DelayTime::create(beat),
                         FadeOut::create(beat), DelayTime::create(2 * beat))));
}

void MonsterAttackDetailView::updateViewTime(float /*seconds*/)
{
    WorldController* world = WorldController::getInstance();
    const int left = secondsUntil(world->detailEndTime);
    if (left < 1)
    {
        // An end that the server has not told says nothing of the march, which can still be called back.
        if (world->isDetailReceived)
            world->selfMarchByTile.erase(m_index);
        closeSelf();
        return;
    }
    m_timeLabel->setString(localText("108673") + CCCommonUtils::timeLeftToCountDown(left));

    const int total = world->detailEndTime - world->detailStartTime;
    const float done = total == 0 ? 0 : std::clamp(1 - static_cast<float>(left) / total, 0.f, 1.f);
    m_cdProgress->setScaleX(done * fullBar / m_cdProgress->getContentSize().width);
    m_progressLabel->setString(std::string(CC_ITOA(done * 100.0)) + "%");
    if (CCLabelQJ* label = m_stepTimeLabel.get())
        label->setString(CCCommonUtils::timeLeftToCountDown(left % stepSeconds));
}

void MonsterAttackDetailView::refreshMaze()
{
    m_bgContainer->removeAllChildren();
    const float windowHeight = Director::shared()->getWinSize().height;
    for (const bool isRight : {false, true})
    {
        Sprite* half = CCLoadSprite::createSprite("yerenyingdi_bg.png");
        half->setScale(windowHeight > 1050 ? (windowHeight - 450) / 600 : 1);
        half->setAnchorPoint({isRight ? 0.f : 1.f, 0.5f});
        half->setFlipX(isRight);
        m_bgContainer->addChild(half);
    }
    SpriteBatch* land = createMazeBatch();
    m_bgContainer->addChild(land);

    MazeController* maze = MazeController::getInstance();
    maze->generateNewMaze();
    for (const auto& [cell, piece] : maze->m_cellStates)
    {
        if (piece == 0)
            continue;
        Sprite* picture = CCLoadSprite::createSprite(CCCommonUtils::format("maze_%d.png", piece));
        picture->setPosition(MazeController::getRealPosByIndex(cell));
        land->addChild(picture);
    }
    refreshFlag();
}

void MonsterAttackDetailView::refreshFlag()
{
    m_bgContainer->removeChildByTag(flagsTag);
    m_bgContainer->removeChildByTag(flagLabelsTag);
    Node* pictures = createMazeBatch();
    Node* labels = Node::create();
    m_bgContainer->addChild(pictures, 0, flagsTag);
    m_bgContainer->addChild(labels, 0, flagLabelsTag);
    for (const auto& [step, cell] : MazeController::getInstance()->m_openSlots)
        addFlag(step, MazeController::getRealPosByIndex(cell), pictures, labels);
    updateViewTime(1);
}

void MonsterAttackDetailView::addFlag(int step, const Point& ground, Node* pictures, Node* labels)
{
    const int current = MazeController::getInstance()->m_openIdx;
    const FlagLook& look = step < current ? passedFlag : step == current ? currentFlag : comingFlag;
    Sprite* flag = CCLoadSprite::createSprite(look.frame);
    const Point place = ground + Point(0, flag->getContentSize().height / 2);
    flag->setPosition(place);
    pictures->addChild(flag);

    Sprite* plate = CCLoadSprite::createSprite("NewWorldMonsterView_kuang.png");
    plate->setPosition(place + Point(0, 50));
    pictures->addChild(plate);
    const int earlierSteps = resultCount() - resultCount() % MazeController::slotsPerCycle;
    CCLabelQJ* number = CCLabelQJ::create(std::to_string(earlierSteps + step));
    number->setColor(look.numberColor);
    number->setPosition(plate->getPosition());
    labels->addChild(number);

    if (step != current)
        return;
    CCLabelQJ* time = CCLabelQJ::create();
    time->setPosition(place - Point(0, 50));
    labels->addChild(time);
    m_stepTimeLabel = time;
}

void MonsterAttackDetailView::onDataBack(RefObject* result)
{
    if (!result || !m_results)
        return;
    m_results->reloadData();
    if (resultCount() % MazeController::slotsPerCycle == 0)
    {
        refreshMaze();
        return;
    }
    MazeController::getInstance()->resetOpenIdx();
    refreshFlag();
}

// Handlers

void MonsterAttackDetailView::onReturnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    YesNoDialog::show(localText("108667"),
                      VoidCallback::create(this, &MonsterAttackDetailView::confirmReturn));
}

void MonsterAttackDetailView::confirmReturn()
{
    const auto& staying = WorldController::getInstance()->selfMarchByTile;
    const auto march = staying.find(m_index);
    if (march == staying.end() || march->second.empty())
        return;
    ValueDict* recall = ValueDict::create();
    recall->set("marchId", march->second);
    WorldMapView::afterMarchCancel(recall);
    closeSelf();
}

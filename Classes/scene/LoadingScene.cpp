/*
 * Builds the loading screen and runs its bar until the game opens. init() lays out the parts in an
 * order that matters, since later ones build on the places of earlier ones. One counter,
 * m_countdown, drives the bar: loadingAni() brings it from 80 to 10 while the log-in runs, and
 * gotoMainScene(), called when the player's data are in, takes it on to 0 and changes the scene.
 * SceneController's switchSnapshot tells a move between servers from an ordinary start and decides
 * both the background and the scene that follows.
 */
#include "scene/LoadingScene.h"

#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/files/PackagedFiles.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/Touch.h"

#include "Ext/BuildRevision.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/HelpshiftGlintbox.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "model/GlobalData.h"
#include "scene/LastScreen.h"
#include "view/shapes/Particles.h"

// What the loading scene shows while the player waits, up to the first picture of the game. The way to the
// server is in LoadingLogin.cpp.

namespace
{
constexpr const char* font = "Arial_Bold_Border.fnt";
constexpr Color3B white{255, 255, 255};

constexpr int countdownStart = 80; // of the bar's way
constexpr int countdownStep = 5;   // each frame
constexpr int countdownHold = 75;  // where it waits for the player
constexpr int countdownRest = 10;  // and for the game

constexpr int logoTag = 666;
constexpr int barGroundTag = 667;
constexpr int barFrameTag = 668;
constexpr int tipGroundTag = 669;
constexpr int percentTag = 670;

Size window()
{
    return Director::shared()->getWinSize();
}

/** How far the bar is, from just above 0 to just above 1. */
float shareAt(int countdown)
{
    // The bar fills while the counter falls: 80 gives 1/80, 10 gives 71/80 and 0 gives 81/80, a
    // little over full.
    return static_cast<float>(countdownStart + 1 - countdown) / countdownStart;
}
} // namespace

LoadingScene* LoadingScene::create()
{
    return createWith<LoadingScene>(&LoadingScene::init);
}

LoadingScene::~LoadingScene() = default;

bool LoadingScene::init()
{
    ParticleController::initParticle();
    Layer::init();
    if (isHD() && !CCCommonUtils::getIsHDViewPort())
        CCCommonUtils::setIsHDViewPort(true);
    CCLabelQJ::initFont();
    if (LocalController::shared()->getDebugConfig()->show_fps)
        Director::shared()->setDisplayStats(true);
    GameController::getInstance()->setLoadingLog("LoadingScene", "init");

    // First, because it sets m_lift, which the link and the bar add to their heights, and because
    // children of equal order are drawn in the order they are added.
    addBackground();
    addVersion();
    addFaqLink();
    addBar();
    // After addBar(): it places the logo and the tip by the position of m_progress.
    addTips();
    if (SpriteFrame* platform = CCLoadSprite::getSF("platform_logo.png"))
    {
        Sprite* logo = Sprite::createWithSpriteFrame(platform);
        logo->setPosition(window().width / 2, window().height / 2);
        addChild(logo);
    }
    scheduleOnce(&LoadingScene::show45SecondAlert, alertDelay);
    LOG_INFO("test init end");
    return true;
}

void LoadingScene::addVersion()
{
    const std::string name = CCDevice::getVersionName();
    const std::string code = CCDevice::getVersionCode();
    GlobalData::shared()->appVersion = name;
    LOG_INFO("Inner-V %s : hudson Code %s", name.c_str(), code.c_str());
    std::string text = "V " + name + " (" + code + ")";
    if (LocalController::shared()->getDebugConfig()->show_other_version)
    {
        const UserDefaults* saved = UserDefaults::shared();
        text += std::string("\nSVN ") + buildRevision + "\nXML : " + saved->getText("current-version-code") +
                "\nServer : " + saved->getText("account_zone");
    }
    CCLabelQJ* label = CCLabelQJ::create(text, font, 40);
    label->setScale(byScreen(0.5f, 0.8f));
    label->setColor({81, 77, 71});
    label->setAnchorPoint({1, 1});
    label->setPosition(window().width - 10, window().height);
    addChild(label);
}

/** After a move to another server, the place that was left, in the dark. */
void LoadingScene::addBackground()
{
    const Point middle(window().width / 2, window().height / 2);
    if (Node* snapshot = SceneController::getInstance()->switchSnapshot)
    {
        snapshot->setPosition(middle);
        addChild(snapshot);
        addChild(LayerColor::create({0, 0, 0, 100}));
        // Raises the link and the bar by half the window's height.
        m_lift = middle.y;
        return;
    }
    Sprite* picture = CCLoadSprite::createSprite("loading.png");
    const Size& size = picture->getContentSize();
    // The larger ratio covers the window and lets the rest hang over: a 500 by 1000 picture in a
    // 1000 by 1000 window is doubled, while the smaller ratio, 1, would leave bare sides.
    picture->setScale(std::max(window().width / size.width, window().height / size.height));
    picture->setPosition(middle);
    addChild(picture);
}

/** The way to the answers of the customer service. */
void LoadingScene::addFaqLink()
{
    const Point place(window().width / 2, 15 + m_lift);
    m_faqLink = CCLabelQJ::create(localText("E100075"), font, 20);
    m_faqLink->setAnchorPoint({0.5f, 0.5f});
    m_faqLine = CCLoadSprite::createSprite("FAQ_line.png");
    m_faqArea = Node::create();
    const Size& size = m_faqLink->getContentSize();
    m_faqArea->setContentSize({size.width + 10, size.height + 10});
    m_faqArea->setAnchorPoint({0.5f, 0.5f});
    for (Node* part : std::initializer_list<Node*>{m_faqLink, m_faqLine, m_faqArea})
    {
        part->setPosition(place);
        part->setVisible(false);
        addChild(part);
    }
}

bool LoadingScene::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Touches reach the layer even while the link is hidden, hence the first test. The box is in
    // this layer's coordinates, so the touch is converted to them.
    return m_faqLink->isVisible() && m_faqArea->boundingBox().containsPoint(convertTouchToNodeSpace(touch));
}

void LoadingScene::addBar()
{
    enum Order
    {
        groundOrder = 100,
        frameOrder,
        progressOrder,
        shineOrder,
        sparkOrder
    };
    const float middle = window().width / 2;
    Sprite* frame = CCLoadSprite::createSprite("loading_progress_frame.png");
    const float height = frame->getContentSize().height + 8 + m_lift;
    Sprite* ground = CCLoadSprite::createSprite("loading_progress_bg.png");
    ground->setPosition(middle, height);
    addChild(ground, groundOrder, barGroundTag);
    frame->setPosition(middle, height);
    addChild(frame, frameOrder, barFrameTag);

    Sprite* fill = CCLoadSprite::createSprite("loading_progress.png");
    const Size size = fill->getContentSize();
    m_barSize = {size.width, size.height + 30};
    fill->setAnchorPoint({});
    fill->setPosition(0, size.height / 2);
    m_progress = CCClipNode::create(m_barSize);
    // The fill sits half its height above the clip's lower edge, which brings its middle to that
    // of the frame: with a fill 20 high and height at 100, the clip starts at 80 and the fill
    // reaches from 90 to 110.
    m_progress->setPosition(middle - size.width / 2, height - size.height);
    // Hidden until loadingAni() has a share to show; else the full bar would be seen first.
    m_progress->setVisible(false);
    m_progress->addChild(fill);
    addChild(m_progress, progressOrder);

    Sprite* glow = CCLoadSprite::createSprite("Loading_bar_glow.png");
    const Point start(-glow->getContentSize().width, 8);
    glow->setAnchorPoint({});
    glow->setPosition(start);
    // The glow starts its own width left of the clip, crosses in 1.5 seconds and is put back out
    // of sight, so the jump doesn't show.
    glow->runAction(RepeatForever::create(
        Sequence::create({MoveTo::create(1.5f, {size.width, 8}), Place::create(start)})));
    m_shine = CCClipNode::create(m_barSize);
    m_shine->setPosition(middle - size.width / 2, height - 30);
    m_shine->addChild(glow);
    addChild(m_shine, shineOrder);

    m_sparks = Node::create();
    m_sparks->setPosition(middle - size.width / 2, height);
    addParticles(m_sparks, "Loading_", 3);
    addChild(m_sparks, sparkOrder);

    m_percent = CCLabelQJ::create("0%", font, 24);
    m_percent->setColor(white);
    m_percent->setAnchorPoint({0.5f, 0.5f});
    m_percent->setPosition(middle, 30 + m_lift);
    addChild(m_percent, 0, percentTag);
}

void LoadingScene::addTips()
{
    const float middle = window().width / 2;
    const float bar = m_progress->getPositionY();
    Sprite* logo = CCLoadSprite::createSprite("logo.png");
    logo->setAnchorPoint({0.5f, 0});
    logo->setScale(0.8f);
    logo->setPosition(middle, bar + 130);
    addChild(logo, 0, logoTag);

    const Point place(middle, byScreen(bar + 150, 2 * (bar + 78)));
    Sprite* ground = CCLoadSprite::createSprite("loading_tips_bg.png");
    ground->setScale(byScreen(1.2f, 2.4f));
    ground->setPosition(place);
    addChild(ground, 0, tipGroundTag);

    const Size& size = ground->getContentSize();
    m_tips = CCLabelQJ::create("loading...", font, byScreen(24, 48));
    m_tips->setColor(white);
    m_tips->setDimensions({size.width * byScreen(0.85f, 1.7f), size.height * 1.8f});
    m_tips->setHorizontalAlignment(HorizontalAlignment::center);
    m_tips->setVerticalAlignment(VerticalAlignment::center);
    m_tips->setAnchorPoint({0.5f, 0.5f});
    m_tips->setPosition(place);
    addChild(m_tips);
}

bool LoadingScene::isChina()
{
    const GlobalData* data = GlobalData::shared();
    return GlobalData::shared()->isChinaPlatForm() || data->publishChannel == "common" ||
           CCCommonUtils::getLanguage() == "zh_CN";
}

/** The notice that games must show there, below everything else. */
void LoadingScene::addChinaNotice()
{
    if (auto* logo = dynamic_cast<Sprite*>(getChildByTag(logoTag)))
    {
        logo->setDisplayFrame(CCLoadSprite::loadResource("logo_only.png"));
        logo->setScale(0.8f);
        logo->moveBy(0, 40);
    }
    addChild(LayerColor::create({0, 0, 0, 200}, window().width, 70));
    CCLabelQJ* notice = CCLabelQJ::create(localText("4100009"), 22, {window().width - 16, 0},
                                          HorizontalAlignment::center, VerticalAlignment::center);
    notice->setColor({141, 94, 75});
    notice->setAnchorPoint({0.5f, 0.5f});
    notice->setPosition(window().width / 2, 35);
    addChild(notice);

    // The strip is 70 high, so the parts near the bottom have to rise; getChildByTag() finds those
    // that addBar() and addTips() kept no pointer to.
    const float lift = byScreen(30, 60);
    for (Node* part : std::initializer_list<Node*>{m_percent, m_tips, m_faqLink, m_faqLine, m_faqArea,
                                                   m_progress, m_shine, m_sparks, getChildByTag(barGroundTag),
                                                   getChildByTag(barFrameTag), getChildByTag(tipGroundTag)})
        part->moveBy(0, lift);
    // Without m_lift the text stands at 30: one lift of 30 gives 60, still within the strip of 70,
    // and the second gives 90.
    m_percent->moveBy(0, lift); // once more: on telephones the notice would still cover it
}

/** One that helps a player of this level. */
void LoadingScene::setLoadingTips()
{
    const int level = std::max(UserDefaults::shared()->getInt("fun_build_main_level"), 1);
    std::vector<std::string> tips;
    for (const ValueDict* row : rowsOf("loadingTips"))
    {
        const std::vector<int> levels = numbersOf(row->getText("level_range"));
        // A range of 3 to 5 fits levels 3, 4 and 5; a row without exactly two numbers is passed
        // over.
        if (levels.size() == 2 && levels[0] <= level && level <= levels[1])
            CCCommonUtils::splitString(row->getText("description"), ";", tips);
    }
    // Leaves the text that addTips() set, and keeps the modulo below from dividing by zero.
    if (tips.empty())
        return;
    // The clock serves as the dice: 1234567 milliseconds and four tips give 1234567 % 4 = 3, the
    // last one. The entry is a key, which localText() turns into words.
    const size_t index = Clock::milliseconds() % tips.size();
    LOG_INFO("index=%d", static_cast<int>(index));
    m_tips->setString(localText(tips[index]));
}

// The bar

void LoadingScene::showLoading()
{
    schedule(&LoadingScene::loadingAni);
    selectLogin(0);
}

// The pictures keep their size and only the clips around them narrow: a bar 400 wide at a share of
// 0.075 shows 30.
void LoadingScene::showProgress(float share, const std::string& text)
{
    const Size filled(m_barSize.width * share, m_barSize.height);
    m_progress->setContentSize(filled);
    m_shine->setContentSize(filled);
    m_sparks->setPositionX(m_shine->getPositionX() + filled.width * byScreen(1, 2));
    m_percent->setString(text);
}

// Runs each frame from showLoading() on. The first frame shows 1/80 and leaves the counter at 75,
// where the bar stays while an account or consent is missing. Then it falls by 5 a frame; 15 shows
// 66/80, or 82.5 percent, and at 10 the timer ends, so the bar rests there for gotoMainScene() to
// go on.
void LoadingScene::loadingAni(float)
{
    m_progress->setVisible(true);
    // The counter leaves this value in the same call, so the music starts once.
    if (m_countdown == countdownStart)
        SoundController::sharedSound()->playBGMusic("sfx_logo_loading");
    if (m_countdown == countdownHold && (showServiceTerms() || waitingForLogin()))
        return;
    if (m_countdown <= countdownRest)
    {
        unschedule(&LoadingScene::loadingAni);
        return;
    }
    showProgress(shareAt(m_countdown), CC_ITOA_Percent(shareAt(m_countdown)));
    m_countdown -= countdownStep;
}

// Called by stepLoading(), then each frame by its own timer. From a counter of 10 it shows 71/80
// and 76/80, reaches 0 and only then leaves, so a bar that is still short runs to its end first.
void LoadingScene::gotoMainScene(float)
{
    // Two timers would otherwise move the same counter.
    unschedule(&LoadingScene::loadingAni);
    schedule(&LoadingScene::gotoMainScene);
    if (m_countdown >= 2)
    {
        showProgress(shareAt(m_countdown), std::string(CC_ITOA(100.0 * shareAt(m_countdown))) + "%");
        m_countdown = std::max(m_countdown - countdownStep, 0);
        return;
    }
    // The bar is full, but the timer goes on asking until the data are marked as complete.
    if (!GlobalData::shared()->initFinished)
        return;

    GameController::getInstance()->setLoadingLog("LoadingScene", "gotoMainScene");
    unschedule(&LoadingScene::doLoginInit);
    unschedule(&LoadingScene::gotoMainScene);
    // Before keep(), so the picture that stays over the change shows a full bar.
    showProgress(1, "100%");
    GameController::getInstance()->trackVisit();
    LastScreen::keep();
    SceneController* scenes = SceneController::getInstance();
    scenes->addGUI();
    // Read before the next line clears it: after a move the player lands in the world, else in his
    // city.
    const bool changedServer = scenes->switchSnapshot;
    scenes->switchSnapshot = nullptr;
    PackagedFiles::readAhead({byScreen("ccbi", "wideccbi"), "Common"}); // what popups are made of
    scenes->gotoScene(changedServer ? SceneController::sceneWorld : SceneController::sceneCity);
    CCCommonUtils::recordStep("5");
}

// The conversation carries the loading log and one or two tags: "loading", and the channel unless
// it is market_global.
void LoadingScene::onGoToHelpShift(RefObject*)
{
    GlobalData* data = GlobalData::shared();
    ValueArray* tags = ValueArray::create();
    tags->add("loading");
    if (data->publishChannel != "market_global")
        tags->add(data->publishChannel);
    ValueDict* details = ValueDict::create();
    details->set("loadingLog", GameController::getInstance()->getLoadingLogString());
    ValueDict* configuration = ValueDict::create();
    configuration->set("hs-tags", tags);
    configuration->set("hs-custom-metadata", details);
    HelpshiftGlintbox::showConversation(configuration);
}

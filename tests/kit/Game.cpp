#include "kit/Game.h"

#include "kit/Drift.h"
#include "kit/Feature.h"
#include "kit/Find.h"
#include "kit/Hesitation.h"
#include "kit/JavaMachine.h"

#include "Ext/CCLoadSprite.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/base/Clock.h"
#include "engine/base/Underway.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "engine/platform/Application.h"
#include "engine/platform/JavaBridge.h"
#include "model/GlobalData.h"
#include "scene/SceneContainer.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

#include <set>
#include <unistd.h>

namespace
{
constexpr auto beyondPatience = 70s; // a command has been given up

/** The properties that the running test has set. */
std::set<std::string>& changedProperties()
{
    static std::set<std::string> names;
    return names;
}

struct WritableFolder
{
    std::filesystem::path path =
        std::filesystem::temp_directory_path() / ("game-" + std::to_string(getpid()));

    void clear() const
    {
        std::filesystem::remove_all(path);
        std::filesystem::create_directories(path);
    }
    ~WritableFolder() { std::filesystem::remove_all(path); }
};

/**
 * Controllers and stored values outlive a test, and would hand its buildings, jobs and accounts to the next
 * one of the process.
 */
void forgetPlayer()
{
    UserDefaults::shared()->clear();
    LogoutCommand::purgeModels();
    GoldExchangeController::purgeData();
    Feature::forgetAll();
    GlobalData::shared()->purgeData();
    WorldController* world = WorldController::getInstance();
    world->gotoX = world->gotoY = world->gotoServerId = -1;
    DebugConfig* config = LocalController::shared()->getDebugConfig();
    config->skip = config->skip_begin = false;
    // One that a closing keyboard or a test without a game has asked for hears no touches in the next scene.
    PopupViewController::purgeData();
}

bool isWithin(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor)
        node = node->getParent();
    return node;
}

/** Takes no frame: whatever moves stays where the finger aims. */
void readPopup(const Node* aim)
{
    static int lastRead = 0;
    PopupBaseView* popup = PopupViewController::getInstance()->getCurrentPopupView();
    if (!popup || !popup->needsReading() || popup->getViewID() == lastRead)
        return;
    if (aim && !isWithin(aim, popup))
        return;
    lastRead = popup->getViewID();
    Clock::pass(0.5);
    Server::setClock(Clock::milliseconds());
}
} // namespace

void Game::SetUp()
{
    JavaBridge::start(JavaMachine::vm());
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // The core keeps the path; later tests of the process may still write there.
    static const WritableFolder folder;
    folder.clear();
    ASSERT_TRUE(JavaBridge::run({"Shell", "start", "(Ljava/lang/String;Ljava/lang/String;)V"},
                                build + "/Resources", folder.path.string()));
    ASSERT_TRUE(JavaBridge::run({"Shell", "startServers", "()V"}));
    hasPlayedServer = false;
    if (!beginsWithLogIn())
        Server::tell(R"({"do": "packs", "offered": false})");
    forgetPlayer();
    Screen::SetUp();
    beforeTouch = readPopup;
    if (beginsWithLogIn())
        return;
    // Without log-in data the player has no level, and would be taken for one who needs the tutorial.
    LocalController::shared()->getDebugConfig()->skip = true;
    logIn();
    // Start and log-in are answered from the server's files; from here on the test is the server.
    Server::behaves("told");
}

void Game::logIn()
{
    NetController::shared()->clearAllRequest(); // of tests without a server
    GlobalData::shared()->initFinished = true;
    NetController::shared()->connect();
    await([] { return !GlobalData::shared()->serverVersion.empty(); }); // it comes with the reply
    GlobalData::shared()->pushesEnabled = true;
}

void Game::TearDown()
{
    beforeTouch = nullptr;
    SceneController::getInstance()->switchSnapshot = nullptr; // the next player would begin on the map
    PopupViewController::purgeData();
    UIComponent::purgeData();
    NetController::shared()->clearAllRequest();
    NetController::shared()->setIsLogout(false);
    Screen::TearDown();
    Director::shared()->runWithScene(Scene::create()); // nobody hears the back key any more
    CCFileUtils::shared()->setAssetManager(nullptr);   // tests without a shell read the folder
    forgetPlayer();
    for (const std::string& name : changedProperties())
        JavaBridge::run({"java/lang/System", "clearProperty", "(Ljava/lang/String;)Ljava/lang/String;"},
                        name);
    changedProperties().clear();
}

void Game::begin()
{
    Server::setClock(Clock::milliseconds());
    // The renderer's first call launches the game. One application lives as long as the process, so later
    // tests launch it again by hand.
    Application* running = Application::shared();
    if (!running)
        Director::shared()->setOpenGLView(nullptr);
    JavaBridge::run({"org/glintbox/lib/GlintboxRenderer", "surfaceCreated", "(II)V"},
                    static_cast<int>(pixels().width), static_cast<int>(pixels().height));
    if (running)
        running->launchFinished();
    if (beginsWithLogIn())
        return;
    SceneController::getInstance()->getLevelNode(SceneController::levelScene)->removeAllChildren();
    CCLoadSprite::loadCommonResource();
    ParticleController::initParticle();
}

Scene* Game::makeScene() const
{
    return SceneContainer::create();
}

/** All that the last frame has set going is done: however slow the machine, its speed decides nothing. */
void Game::beforeFrame()
{
    // Who never gets an answer must not be waited for in each frame.
    constexpr auto patience = 60s;
    m_awaitsWorkers = m_awaitsWorkers && Underway::awaitAll(patience);
    JavaBridge::run({"Shell", "beforeFrame", "(J)V"}, static_cast<jlong>(Clock::milliseconds()));
}

PopupBaseView* Game::top()
{
    return PopupViewController::getInstance()->getCurrentPopupView();
}

int Game::popups()
{
    return PopupViewController::getInstance()->getCurrViewCount();
}

bool Game::isWaiting() const
{
    return findIn<WaitInterface>(scene());
}

void Game::tap(Node* view, const std::string& member, Seconds time)
{
    ASSERT_TRUE(view) << member << ": no view";
    touch(node(view, member));
    pass(time);
}

void Game::sayYes(Seconds time)
{
    auto* question = top<YesNoDialog>();
    EXPECT_TRUE(shows(question, "m_btnOk") && isEnabled(question, "m_btnOk")) << "it takes no yes";
    tap(question, "m_btnOk", time);
}

void Game::closeAll(Seconds time)
{
    PopupViewController::getInstance()->removeAllPopupView();
    pass(time);
}

void Game::reply(const std::string& key, const std::string& params)
{
    server.replies(key, params);
    frame();
}

void Game::push(const std::string& key, const std::string& params)
{
    server.pushes(key, params);
    frame();
}

void Game::wait(Seconds time)
{
    Clock::pass(time.count());
    Server::setClock(Clock::milliseconds());
}

void Game::giveUp()
{
    wait(beyondPatience);
    pass(6s); // commands are looked after every five
}

void Game::setProperty(const std::string& name, const std::string& value)
{
    changedProperties().insert(name);
    JavaBridge::run(
        {"java/lang/System", "setProperty", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"}, name,
        value);
}

std::vector<std::string> Game::asked(const std::string& name) const
{
    const auto calls = JavaBridge::call<std::string>(
        {"org/glintbox/lib/ShellLog", "callsAsText", "(Ljava/lang/String;)Ljava/lang/String;"}, "", name);
    std::vector<std::string> lines;
    for (size_t start = 0; start < calls.size();)
    {
        const size_t end = std::min(calls.find('\0', start), calls.size());
        lines.push_back(calls.substr(start, end - start));
        start = end + 1;
    }
    return lines;
}

void Game::show(Node* view)
{
    if (auto* popup = dynamic_cast<PopupBaseView*>(view))
        PopupViewController::getInstance()->addPopupView(popup);
    else
        scene()->addChild(view);
}

void Game::showPanel(PopupBaseView* panel)
{
    PopupViewController::getInstance()->addPopupInView(panel);
}

std::string Game::nameOf(const std::type_info& type)
{
    char* readable = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    const std::string name = readable ? readable : type.name();
    free(readable);
    return name.substr(name.rfind(':') + 1);
}

/*
 * Runs the engine offscreen for one test, and drives it by a stopped clock, made-up fingers and
 * the names that layouts give their nodes. SetUp installs the hooks before it starts the scene, so
 * that begin is heard too; TearDown ends the scene first, then takes the hooks away and judges
 * what they have gathered. Frames run through step, whether a test passes time, slides a finger,
 * awaits something or takes a picture. The log hook writes under m_logLock, and the naming hook
 * finds its test through s_current.
 */
#include "kit/Screen.h"

#include "kit/Hesitation.h"

#include "engine/base/Clock.h"
#include "engine/base/GLThread.h"
#include "engine/base/Missing.h"
#include "engine/control/Control.h"
#include "engine/director/Director.h"
#include "engine/draw/GLProgram.h"
#include "engine/draw/Image.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/layout/NamedNodes.h"
#include "engine/node/Scene.h"
#include "engine/platform/Application.h"
#include "engine/platform/View.h"
#include "engine/platform/desktop/DesktopSurface.h"

#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>

namespace
{
constexpr double frameTime = 1.0 / 60;
constexpr double beginning = 1'700'000'000; // a day in November 2023
constexpr const char* picturesVariable = "PICTURES";

/** One of each size for all tests of the process: opening one takes longer than most of them. */
DesktopSurface& surface(const Size& pixels)
{
    // The map is never deleted, so no surface is destroyed when the process ends its statics.
    static auto* made = new std::map<std::pair<int, int>, std::unique_ptr<DesktopSurface>>;
    const int width = static_cast<int>(pixels.width);
    const int height = static_cast<int>(pixels.height);
    auto& surface = (*made)[{width, height}];
    if (!surface)
        surface = DesktopSurface::createOffscreen(width, height);
    return *surface;
}

// Tolerated while a scene begins and while it ends: it is entered as already seen, so a test fails
// neither when it is logged nor when it is not.
constexpr const char* lacksScene = "SceneContainer should add to runningScene";

Node* parentOf(Node* node)
{
    return node ? node->getParent() : nullptr;
}

// A view is inside itself. A null node, or a null view, gives false.
bool isInside(Node* node, Node* view)
{
    while (node && node != view)
        node = parentOf(node);
    return node != nullptr;
}
} // namespace

// The naming hook gets no pointer of its own, unlike the log's, so it looks here. Null between
// tests.
Screen* Screen::s_current = nullptr;

void Screen::SetUp()
{
    s_current = this;
    // The list of gaps is one text for the whole process. Its length now lets listGaps cut off
    // what earlier tests have added.
    m_missingBefore = Missing::getAll().size();
    Log::setSink(hearLog, this);
    NamedNodes::listener = hearName;
    Clock::stopAt(beginning);
    // Luck is the same in each run, whatever the process has run before.
    srand(1);
    // The drand48 family keeps a state apart from rand's, so each needs its seed.
    srand48(1);
    GLThread::adopt();
    makeCurrent();

    Director* director = Director::shared();
    View::shared()->setFrameSize(pixels().width, pixels().height);
    View::shared()->setDesignResolution(width, height);
    director->setOpenGLView(View::shared());
    director->resume();
    director->startAnimation();
    director->setVisitingScene(true);
    Application::renewSurface(); // another test may have drawn elsewhere
    {
        // Who asked for it after the last test has used up the call that its container may make.
        const std::lock_guard guard(m_logLock);
        m_expected.push_back({lacksScene, true});
    }
    // The lock must be free again here: a line logged by begin goes through hearLog, which takes
    // the same mutex.
    begin();
    const std::lock_guard guard(m_logLock);
    // The tolerated line is the first entry, since expectLog appends behind it. This holds only if
    // nothing was expected before SetUp.
    m_expected.erase(m_expected.begin());
}

void Screen::TearDown()
{
    // A connection that is made at this moment looks for the game's scene in vain.
    {
        const std::lock_guard guard(m_logLock);
        m_expected.push_back({lacksScene, true});
    }
    // The scene ends while its test can still hear what goes wrong.
    Director::shared()->runWithScene(makeScene());
    TouchDispatcher::shared()->removeAllDelegates();
    step(frameTime, false);
    // The step above has switched drawing off, and that setting belongs to the shared director,
    // which outlives this test.
    Director::shared()->setDrawing(true);
    CHECK_GL_ERROR(); // or the next test that makes a shader would get the blame

    NamedNodes::listener = nullptr;
    Log::setSink(nullptr, nullptr);
    Clock::start();
    s_current = nullptr;
    listGaps();
    for (const std::string& line : m_errors)
        ADD_FAILURE() << "the core logged an error: " << line;
    for (const Expected& expected : m_expected)
        EXPECT_TRUE(expected.seen) << "never logged: " << expected.part;
}

void Screen::madeUp(const std::vector<std::string>& keys)
{
    m_madeUp.insert(m_madeUp.end(), keys.begin(), keys.end());
}

/** No fault of the test: whoever fills the tables reads these lines. */
void Screen::listGaps() const
{
    // Null when no test is running.
    const testing::TestInfo* test = testing::UnitTest::GetInstance()->current_test_info();
    const std::string name =
        test ? std::string(test->test_suite_name()) + '.' + test->name() : "a measurement";
    std::istringstream missing(Missing::getAll().substr(m_missingBefore));
    for (std::string line; std::getline(missing, line);)
    {
        if (line.starts_with("frame ") && !loadsSheets())
            continue;
        // What follows the first space, so "frame a.png" gives "a.png". A line without a space is
        // its own key, because npos + 1 is 0.
        const std::string key = line.substr(line.find(' ') + 1);
        const bool namesNothing = key.empty() || key == "0" || key == ".png"; // from a field that is not set
        if (!namesNothing && std::ranges::count(m_madeUp, key) == 0)
            std::cout << "the tables lack " << line << " (" << name << ')' << std::endl;
    }
}

void Screen::makeCurrent() const
{
    // A failed ASSERT leaves only this method; SetUp goes on after it.
    ASSERT_TRUE(surface(pixels()).makeCurrent());
}

void Screen::begin()
{
    Director::shared()->runWithScene(makeScene());
}

Scene* Screen::makeScene() const
{
    return Scene::create();
}

Scene* Screen::scene() const
{
    return Director::shared()->getRunningScene();
}

// Time

void Screen::step(double seconds, bool draws)
{
    // The order matters: what beforeFrame brings about is there for this frame, and the clock has
    // moved before the main loop reads it.
    beforeFrame();
    Clock::pass(seconds);
    Director::shared()->setDrawing(draws);
    Director::shared()->mainLoop(static_cast<float>(seconds));
}

void Screen::pass(Seconds time)
{
    // Parts of a frame add up, so that ten times 0.01 s are six frames.
    m_leftOver += time.count() + 1e-9;
    // Cuts down to whole frames: pass(25ms) runs one and leaves about 8.3 ms for the next call.
    // The tiny surplus keeps a sum just below a full frame from losing it, and is taken off again
    // afterwards.
    int frames = static_cast<int>(m_leftOver / frameTime);
    m_leftOver = std::max(0.0, m_leftOver - frames * frameTime - 1e-9);
    // The count has already gone down inside the loop, so it is 0 in the last round, the one that
    // draws. Less than a frame draws nothing.
    while (frames-- > 0)
        step(frameTime, frames == 0);
}

void Screen::await(const std::function<bool()>& done)
{
    // By both clocks: a worker needs the machine's time, and on a busy machine few frames fit into that.
    constexpr Seconds patience = 2min;
    const auto end = std::chrono::steady_clock::now() + patience;
    // Gives up only when both clocks have used up their two minutes: 7200 frames of game time, and
    // as much real time. A condition that holds at once costs no frame.
    for (double passed = 0; !done() && (passed < patience.count() || std::chrono::steady_clock::now() < end);
         passed += frameTime)
    {
        std::this_thread::sleep_for(1ms);
        step(frameTime, false);
    }
    EXPECT_TRUE(done());
}

// Fingers

void Screen::tell(Fingers phase, size_t first) const
{
    // The view wants pixels from the top, while fingers are kept in design units from the bottom.
    // At scale 1 and a height of 1136, y = 100 becomes 1036. A finger's id is its index in
    // m_fingers.
    const float scale = View::shared()->getScale();
    std::vector<int> ids;
    std::vector<float> xs;
    std::vector<float> ys;
    for (size_t i = first; i < m_fingers.size(); ++i)
    {
        ids.push_back(static_cast<int>(i));
        xs.push_back(m_fingers[i].x * scale);
        ys.push_back(View::shared()->getFrameSize().height - m_fingers[i].y * scale);
    }
    (View::shared()->*phase)(static_cast<int>(ids.size()), ids.data(), xs.data(), ys.data());
}

// The node that touch(Node*) is after, handed past drag and land to beforeTouch. Null when a test
// touches a bare place.
static const Node* aim = nullptr;

void Screen::land(const std::vector<Point>& places)
{
    if (beforeTouch)
        beforeTouch(aim);
    // New fingers go behind those already down, and only they are told: with two down, the next
    // gets id 2.
    const size_t first = m_fingers.size();
    m_fingers.insert(m_fingers.end(), places.begin(), places.end());
    tell(&View::touchesBegin, first);
}

void Screen::slide(const std::vector<Point>& places, Seconds time)
{
    // The usual 100 ms make six steps. Even 0 s makes one, so a tap has a frame between landing
    // and lifting.
    const int steps = std::max(1, static_cast<int>(time.count() / frameTime));
    // Each step is reckoned from the start, so rounding does not add up. There must be at least as
    // many fingers down as places; fingers beyond the places stay where they are.
    const std::vector<Point> from = m_fingers;
    for (int step = 1; step <= steps; ++step)
    {
        frame();
        for (size_t i = 0; i < places.size(); ++i)
            m_fingers[i] =
                from[i] + (places[i] - from[i]) * (static_cast<float>(step) / static_cast<float>(steps));
        // A finger that stays in its place sends no move, so a tap remains a tap.
        if (m_fingers != from)
            tell(&View::touchesMove);
    }
}

void Screen::lift(size_t first)
{
    // Told before the list shrinks, because tell reads the last places from it. Lower fingers stay
    // down and keep their ids.
    tell(&View::touchesEnd, first);
    m_fingers.resize(first);
}

void Screen::drag(const Point& from, const Point& to, Seconds time)
{
    land({from});
    slide({to}, time);
    lift();
}

void Screen::touch(const Point& place)
{
    drag(place, place, 0s);
}

void Screen::touch(Node* node)
{
    ASSERT_TRUE(node);
    const Size size = node->getContentSize();
    aim = node;
    touch(node->convertToWorldSpace({size.width / 2, size.height / 2}));
    aim = nullptr;
}

// Layouts

void Screen::hearName(LayoutOwner* owner, const char* name, Node* node)
{
    if (s_current && name && node)
        s_current->m_named.push_back({owner, name, node});
}

Node* Screen::findNamed(Node* view, const std::string& name) const
{
    const auto find = [&](auto fits) -> Node*
    {
        // From the newest to the oldest, so that a layout loaded again hides the names of its
        // earlier loading. Entries whose node has gone are passed over.
        for (auto named = m_named.rbegin(); named != m_named.rend(); ++named)
        {
            if (named->name == name && named->node && fits(*named))
                return named->node.get();
        }
        return nullptr;
    };
    // A view that owns a layout is asked by owner first, which finds its nodes even when they hang
    // elsewhere in the tree. Only then does any named node below the view count.
    auto* owner = dynamic_cast<LayoutOwner*>(view);
    Node* own = owner ? find([&](const Named& named) { return named.owner == owner; }) : nullptr;
    return own ? own : find([&](const Named& named) { return isInside(named.node.get(), view); });
}

Node* Screen::node(Node* view, const std::string& name)
{
    Node* found = findNamed(view, name);
    EXPECT_TRUE(found) << "the view has no node " << name;
    return found;
}

std::string Screen::text(Node* view, const std::string& label)
{
    const auto* found = node<LabelProtocol>(view, label);
    return found ? found->getString() : "";
}

bool Screen::shows(Node* view, const std::string& name)
{
    const Node* found = node(view, name);
    return found && found->isVisibleInTree();
}

bool Screen::isEnabled(Node* view, const std::string& control)
{
    auto* found = node<Control>(view, control);
    return found && found->isEnabled();
}

void Screen::press(Node* view, const std::string& handler)
{
    ASSERT_TRUE(view);
    // The handler may close the view or remove the button, and both are still needed until the
    // call returns.
    const KeepAlive kept(view);
    // Asks findNamed rather than node, because a missing button is no failure here: the handler is
    // then called directly.
    if (auto* control = dynamic_cast<Control*>(findNamed(view, handler)))
    {
        const KeepAlive keptControl(control);
        const Size size = control->getContentSize();
        const Point middle = control->convertToWorldSpace({size.width / 2, size.height / 2});
        auto* finger = new Touch(0, middle);
        // The control is called past the dispatcher, so whatever lies over the button or swallows
        // touches has no say. It may still refuse the touch itself.
        const bool claimed = control->ccTouchBegan(finger, nullptr);
        EXPECT_TRUE(claimed) << handler << ": its button is hidden or disabled";
        if (claimed)
            control->ccTouchEnded(finger, nullptr);
        finger->release();
        return;
    }
    auto* owner = dynamic_cast<LayoutOwner*>(view);
    ASSERT_TRUE(owner) << handler << ": the view has no layout";
    if (const ControlHandler pressed = owner->onResolveCCBCCControlSelector(view, handler.c_str()))
        pressed(view, nullptr, ControlEvent::touchUpInside);
    else if (const MenuHandler chosen = owner->onResolveCCBCCMenuItemSelector(view, handler.c_str()))
        chosen(view, nullptr);
    else
        ADD_FAILURE() << "the view has no handler " << handler;
}

// The log

void Screen::hearLog(LogLevel level, const char* text, void* screen)
{
    auto* self = static_cast<Screen*>(screen);
    const std::lock_guard guard(self->m_logLock);
    self->m_logged.emplace_back(text);
    bool expected = false;
    // Marks every expectation that fits, not just the first, so one line can meet several.
    for (Expected& each : self->m_expected)
    {
        if (self->m_logged.back().find(each.part) != std::string::npos)
            expected = each.seen = true;
    }
    if (level == LogLevel::error && !expected)
        self->m_errors.emplace_back(text);
}

void Screen::expectLog(const std::string& part)
{
    const std::lock_guard guard(m_logLock);
    // Counts only for lines that come after this call; earlier ones are not searched.
    m_expected.push_back({part, false});
}

std::vector<std::string> Screen::logged() const
{
    // Hands out a copy made under the lock, so that the caller can go through it while more lines
    // arrive.
    const std::lock_guard guard(m_logLock);
    return m_logged;
}

// Pictures

bool Screen::wantsPictures()
{
    const char* folder = getenv(picturesVariable);
    return folder && *folder;
}

void Screen::picture(const std::string& name)
{
    // Without the variable not even the extra frame runs.
    if (!wantsPictures())
        return;
    // Zero seconds: the clock stands still, but beforeFrame and the main loop run once more, now
    // with drawing.
    step(0, true);
    const std::filesystem::path folder = std::filesystem::absolute(getenv(picturesVariable));
    std::filesystem::create_directories(folder);
    Image shown;
    const DesktopSurface& drawn = surface(pixels());
    shown.initWithPixels(drawn.readPixels().data(), drawn.getWidth(), drawn.getHeight(), true);
    EXPECT_TRUE(shown.saveToFile((folder / (name + ".png")).string(), false));
}

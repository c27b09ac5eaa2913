#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/WeakNode.h"

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

class LayoutOwner;
class Node;
class Scene;
class View;

// Tests say pass(60s).
using namespace std::chrono_literals;

/**
 * The engine on a surface in memory, with an empty scene and a clock that only `pass` moves. A line that the
 * core logs at error level fails the test, unless the test expects it. Texts and rows that the code asks for
 * and the tables lack are listed when all tests have run, unless the test has made them up.
 *
 *     TEST_F(Screen, AButtonTellsItsTargetOnce)
 *     {
 *         scene()->addChild(button);
 *         touch(button);
 *         EXPECT_EQ(presses, 1);
 *     }
 *
 * With PICTURES=FOLDER in the environment, `picture` leaves what is shown there.
 */
class Screen : public testing::Test
{
protected:
    static constexpr int width = 640;
    static constexpr int height = 1136;
    using Seconds = std::chrono::duration<double>;

    void SetUp() override;
    void TearDown() override;

    Scene* scene() const;
    /** The GL draws on the kit's surface. */
    void makeCurrent() const;
    /** The surface's size; `OnTablet` has another. */
    virtual Size pixels() const { return {width, height}; }

    /** Runs frames of 1/60 s; only the last one is drawn. */
    void pass(Seconds time);
    void frame() { pass(1s / 60.0); }
    /** Runs frames until workers have brought this about; fails the test when they take too long. */
    void await(const std::function<bool()>& done);

    // Fingers; places in design units from the lower left. A frame runs between landing and lifting.
    void touch(const Point& place);
    /** In the middle of the node. */
    void touch(Node* node);
    void drag(const Point& from, const Point& to, Seconds time = 100ms);
    // The same in steps, also with several fingers: the first place is the first finger's.
    void land(const std::vector<Point>& places);
    void slide(const std::vector<Point>& places, Seconds time = 100ms);
    /** The fingers from this one on. */
    void lift(size_t first = 0);

    // What layouts name. A view's own names come first, then those of what it holds.
    /** Fails the test and gives null when the view has no such node. */
    Node* node(Node* view, const std::string& name);
    template <class T>
    T* node(Node* view, const std::string& name)
    {
        Node* found = node(view, name);
        T* fitting = dynamic_cast<T*>(found);
        EXPECT_TRUE(!found || fitting) << name << " is of another class";
        return fitting;
    }
    /** What the label of that name says. */
    std::string text(Node* view, const std::string& label);
    /** Whether neither that node nor one above it is hidden. */
    bool shows(Node* view, const std::string& name);
    bool isEnabled(Node* view, const std::string& control);
    /** Presses the button that has this handler, or calls the handler when no layout shows its button. */
    void press(Node* view, const std::string& handler);

    /** A line with this in it must be logged before the test ends, and may be an error. */
    void expectLog(const std::string& part);
    /** The test itself has invented these ids or frames: they are no gaps of the tables. */
    void madeUp(const std::vector<std::string>& keys);
    /** All lines so far, for closer questions. */
    std::vector<std::string> logged() const;

    /** Draws what is shown to NAME.png when pictures are wanted. */
    void picture(const std::string& name);
    static bool wantsPictures();

    /** Puts something on the stage; called once the surface is there. */
    virtual void begin();
    /** An empty one, before and after the test. */
    virtual Scene* makeScene() const;
    /** Without the game's sheets every frame is missing, which says nothing. */
    virtual bool loadsSheets() const { return false; }
    /** What happens outside the engine before each frame. */
    virtual void beforeFrame() {}

private:
    struct Named
    {
        LayoutOwner* owner;
        std::string name;
        WeakNode node;
    };
    struct Expected
    {
        std::string part;
        bool seen;
    };

    using Fingers = void (View::*)(int count, const int* ids, const float* xs, const float* ys);
    void tell(Fingers phase, size_t first = 0) const;
    static void hearLog(LogLevel level, const char* text, void* screen);
    static void hearName(LayoutOwner* owner, const char* name, Node* node);
    Node* findNamed(Node* view, const std::string& name) const;
    void listGaps() const;
    void step(double seconds, bool draws);

    static Screen* s_current;
    std::vector<Named> m_named;
    mutable std::mutex m_logLock;
    std::vector<std::string> m_logged;
    std::vector<std::string> m_errors;
    std::vector<Expected> m_expected;
    std::vector<std::string> m_madeUp;
    std::vector<Point> m_fingers; // where they are
    size_t m_missingBefore = 0;
    double m_leftOver = 0;
};

/*
 * Tries the test kit itself on two small cases. A view with one button counts its presses, once
 * touched on the screen and once called by name, and a command is sent whose message is then found
 * both at the test's server and among the requests to the shell.
 */
#include "Net/command/RecordCommands.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/layout/LayoutOwner.h"
#include "engine/layout/NamedNodes.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"

namespace
{
/** A view as the game has hundreds: a layer with a button that a layout would name. */
class CounterView : public LayerColor, public LayoutOwner
{
public:
    static CounterView* create()
    {
        auto* view = new CounterView;
        view->initWithColor({40, 60, 90, 255});
        view->m_button = Button::create("Press", "", 40);
        view->m_button->setPreferredSize({300, 100});
        view->m_button->setPosition(320, 500);
        view->m_button->addTargetWithActionForControlEvents(view, &CounterView::onClickBtn,
                                                            ControlEvent::touchUpInside);
        view->addChild(view->m_button);
        // Told by hand, as no layout does it here: the first name serves node(), the second serves
        // press().
        NamedNodes::tell(view, "m_button", view->m_button);
        NamedNodes::tell(view, "onClickBtn", view->m_button);
        // Gives up the reference from new, so the view lasts only if whoever opens it keeps it.
        view->autorelease();
        return view;
    }

    int presses = 0;

private:
    void onClickBtn(RefObject*, unsigned) { ++presses; }

    Button* m_button = nullptr;
};
} // namespace

TEST_F(Game, AButtonIsPressedByAFingerAndByName)
{
    auto* view = open<CounterView>();
    touch(node(view, "m_button"));
    EXPECT_EQ(view->presses, 1);
    press(view, "onClickBtn");
    EXPECT_EQ(view->presses, 2);
    // Far above the button, which is 100 high and placed at 500, so the count must stay.
    touch({320, 900});
    EXPECT_EQ(view->presses, 2);
}

TEST_F(Game, TheTestPlaysTheServerAndReadsWhatTheShellWasAsked)
{
    (new GuideRecordCommand("3400013"))->sendAndRelease();
    ASSERT_EQ(server.sent("stat.tt").size(), 1u);
    EXPECT_EQ(server.sent("stat.tt")[0]["id"], "3400013");
    EXPECT_EQ(asked("recordCmd"), std::vector<std::string>{"stat.tt"});
}

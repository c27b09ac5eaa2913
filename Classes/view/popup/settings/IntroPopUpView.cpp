/*
 * Fills a panel with a fixed run of coloured paragraphs that the player scrolls through. init
 * loads the form, stretches the container and only then adds the text, because the scroll view is
 * made from the container and its height decides where the text starts. The paragraphs are stacked
 * upward from y = 0, so the first entry of the table is the last one read.
 */
#include "view/popup/settings/IntroPopUpView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "view/shapes/ListView.h"

#include <cmath>

namespace
{
constexpr Color3B plain{143, 119, 85};
constexpr Color3B heading{228, 138, 34};
constexpr Color3B link{0, 109, 172};

struct Paragraph
{
    const char* text;
    Color3B color;
};
/** From the bottom up. */
constexpr Paragraph paragraphs[] = {{"132032", plain},   {"132031", heading}, {"132030", plain},
                                    {"132029", heading}, {"132028", plain},   {"132027", link},
                                    {"132026", plain},   {"132025", heading}, {"132004", plain}};
} // namespace

IntroPopUpView* IntroPopUpView::create()
{
    return createWith<IntroPopUpView>(&IntroPopUpView::init);
}

bool IntroPopUpView::init()
{
    if (!load("IntroPopUpView", OnPads::ownForm))
        return false;
    growDownward(m_container, getGrowth());
    addText();
    addFires();
    return true;
}

void IntroPopUpView::addText()
{
    const float width = byScreen(600, 1400);
    ScrollView* view = scrollIn(m_container);
    float y = 0;
    for (const auto& [text, color] : paragraphs)
    {
        CCLabelQJ* label = CCLabelQJ::create(localText(text));
        label->setDimensions({width, 0});
        label->setColor(color);
        label->setFontSize(byScreen(28, 40));
        label->setAnchorPoint({0, 0});
        label->setPosition(0, y);
        view->addChild(label);
        // The height loses its fraction before the gap of 10 is added: a label 33.6 high puts the
        // next one 43 further up.
        y += std::trunc(label->getShownSize().height) + 10;
    }
    view->setContentSize({width, y});
    // Brings the top of the text to the top of the container: 800 of room and 1000 of text give
    // -200.
    view->setContentOffset({0, m_container->getContentSize().height - y});
}

bool IntroPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_container) ||
           ModeratorPanel::onAssignCCBMemberVariable(target, name, node);
}

/*
 * Shows a scrolling guide made of sections, each with a picture and two texts whose height depends
 * on the language. The labels are filled first, because all later steps measure them. The sections
 * are then taken out of the layout, spaced by their real heights and put into a scroll view that
 * starts at the top.
 */
#include "view/popup/world/WorldPopupOnceView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
constexpr int firstTextId = 108880;
// One picture for each section, in the order of m_infoNode; layOutSection reads it by the
// section's index without a check.
constexpr const char* pictures[] = {"guide_ziyuan.png", "guide_guaiwu.png", "guide_difang.png",
                                    "guide_lianmeng.png"};
} // namespace

WorldPopupOnceView* WorldPopupOnceView::create()
{
    return createWith<WorldPopupOnceView>(&WorldPopupOnceView::init);
}

bool WorldPopupOnceView::init()
{
    PopupBaseView::init();
    useSheets(this, {501});
    setIsHDPanel(true);
    loadLayout(this, "WorldPopupOnceView", Director::shared()->getWinSize());

    // Labels take consecutive ids in the order of m_infoLabel, so label 3 gets 108883.
    int textId = firstTextId;
    for (const Bound<CCLabelQJ>& label : m_infoLabel)
        label->setString(localText(std::to_string(textId++)));
    constexpr float oneLine = 23; // what the layout has room for
    // A longer text pushes the list down by what exceeds one line: at a height of 69 it moves by
    // 23 - 69 = -46.
    m_infoList->moveBy(0, oneLine - std::trunc(m_infoLabel[1]->getShownSize().height));

    m_infoList->removeAllChildren();
    ScrollView* list = scrollIn(m_infoList);
    list->setAnchorPoint({0, 0});

    // From the last up: each hangs from its upper edge.
    int height = 0;
    // The test comes before the decrement, so the unsigned index runs down to 0 without wrapping.
    // If the last section is 400 high and the one before it 450, they hang from 400 and 850, and
    // the final sum is the height of the whole content.
    for (size_t section = m_infoNode.size(); section-- > 0;)
    {
        height += layOutSection(section);
        m_infoNode[section]->removeFromParent();
        m_infoNode[section]->setPositionY(static_cast<float>(height));
        list->addChild(m_infoNode[section]);
    }
    showFromTop(list, static_cast<float>(height));
    return true;
}

// Adds the picture, sets the second text below the first and returns the section's height. With
// texts 60 and 40 high that is 270 + 60 + 20 + 40 + 20 = 410.
int WorldPopupOnceView::layOutSection(size_t section)
{
    constexpr int headingAndPicture = 270;
    constexpr int gap = 20;
    Sprite* picture = CCLoadSprite::createSprite(pictures[section]);
    picture->setAnchorPoint({0, 0});
    m_spriteNode[section]->addChild(picture);

    // Section 0 uses labels 3 and 4, section 1 uses 6 and 7.
    const Bound<CCLabelQJ>& first = m_infoLabel[3 * section + 3];
    const Bound<CCLabelQJ>& second = m_infoLabel[3 * section + 4];
    const int firstHeight = static_cast<int>(first->getShownSize().height);
    const int secondHeight = static_cast<int>(second->getShownSize().height);
    second->setPositionY(first->getPositionY() - static_cast<float>(firstHeight + gap));
    return headingAndPicture + firstHeight + gap + secondHeight + gap;
}

bool WorldPopupOnceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_closeBtn, m_buildBG)
        .asFamily("m_infoLabel", m_infoLabel)
        .asFamily("m_spriteNode", m_spriteNode)
        .asFamily("m_infoNode", m_infoNode);
}

ControlHandler WorldPopupOnceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseBtnClick", &WorldPopupOnceView::onCloseClick);
}

void WorldPopupOnceView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

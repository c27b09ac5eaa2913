/*
 * Builds a popup whose scroll list stacks a summary above the soldier and trap sections, and runs
 * a two-step help over it. init loads the layout early, since the later steps use the nodes it
 * binds. A section's help button posts a notice that reaches changeGuideTip, which locks the list
 * and starts with tip 1. Each finished touch then moves on, from tip 1 to tip 2 to none, and the
 * last one unlocks the list.
 */
#include "view/popup/army/TroopsView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/army/TroopsViewCells.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int tipTags = 10000; // plus the step

void readPlace(const ValueArray* numbers, int first, Point& place)
{
    // Both must be scalars, or the place keeps its old value.
    const BoxedValue* x = numbers->get(first)->asScalar();
    const BoxedValue* y = numbers->get(first + 1)->asScalar();
    if (x && y)
        place = {static_cast<float>(x->intValue()), static_cast<float>(y->intValue())};
}
} // namespace

TroopsView* TroopsView::create(int /*unused*/)
{
    return createWith<TroopsView>(&TroopsView::init);
}

bool TroopsView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 204});
    loadLayout(this, "MainCityMoreView");
    setTitleName(localText("108724"));
    if (!isHD())
    {
        growDownward(m_infoList, stretchBG(m_buildBG));
    }
    // Comes after the stretching above, because the number of tiles is taken from the height of
    // m_buildBG.
    layGround();
    m_scrollView = scrollIn(m_infoList);
    updateInfo();
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, TroopTotalTmpInfoCell::helpWanted, &TroopsView::changeGuideTip);
    return true;
}

void TroopsView::layGround()
{
    // Tiles lie 100 apart and the loop includes last: a height of 850 gives last = 9, so ten tiles
    // from 0 down to -900.
    const int last = static_cast<int>(m_buildBG->getContentSize().height) / 100 + 1;
    for (int i = 0; i <= last; ++i)
    {
        Sprite* tile = CCLoadSprite::createSprite("technology_09.png");
        tile->setPositionY(static_cast<float>(-100 * i));
        if (isHD())
            tile->setScaleX(2.4f);
        m_BGNode->addChild(tile);
    }
}

bool TroopsView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buildBG, m_infoList, m_BGNode);
}

/** From the bottom up. */
void TroopsView::updateInfo()
{
    int y = 0;
    for (const auto kind : {TroopTotalTmpInfoCell::traps, TroopTotalTmpInfoCell::soldiers})
    {
        if (!TroopTotalTmpInfoCell::hasRows(kind))
            continue;
        // Traps are stacked first and so lie lowest. A trap section 265 high puts the soldiers at
        // 285; without traps they start at 20.
        if (kind == TroopTotalTmpInfoCell::soldiers)
            y += 20;
        Node* section = TroopTotalTmpInfoCell::create(kind);
        section->setPosition(byScreen(20, 50), static_cast<float>(y));
        m_scrollView->addChild(section);
        y += static_cast<int>(section->getContentSize().height);
    }
    y += 5;
    Node* summary = TroopMoreInfoCell::create();
    summary->setPosition(0, static_cast<float>(y));
    m_scrollView->addChild(summary);
    showFromTop(m_scrollView, static_cast<float>(y + TroopMoreInfoCell::getHeight()));
}

// The help: two tips, one after the other, while the list stands still

void TroopsView::changeGuideTip(RefObject* places)
{
    const auto* numbers = dynamic_cast<ValueArray*>(places);
    // While the help runs, further notices are ignored, so it cannot start over halfway.
    if (m_tipStep >= 1 || !numbers)
        return;
    if (numbers->count() > 3)
    {
        readPlace(numbers, 0, m_tipPos1);
        readPlace(numbers, 2, m_tipPos2);
    }
    m_scrollView->setTouchEnabled(false);
    showGuideTip(1);
}

void TroopsView::showGuideTip(int step)
{
    m_tipStep = step;
    const bool isFirst = step == 1;
    const Point place = isFirst ? m_tipPos1 : m_tipPos2;
    // An unset place, which equals the origin, shows no tip. The step is stored already, so
    // touches still carry the help to its end and the list is unlocked.
    if (place == Point())
        return;
    const int width = static_cast<int>(0.7 * m_infoList->getContentSize().width);
    Node* tip = AllianceIntroTip::createAutoAdjust(isFirst ? tipAbove : tipBelow,
                                                   localText(isFirst ? "102110" : "102150"), width, -80);
    tip->setTag(tipTags + step);
    if (isHD())
        tip->setScale(1.25f);
    addChild(tip);
    tip->setPosition(convertToNodeSpace(place));
}

bool TroopsView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Only a touch claimed here gets its ccTouchEnded.
    return true;
}

void TroopsView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (m_tipStep == 0)
        return;
    removeChildByTag(tipTags + m_tipStep);
    if (m_tipStep == 1)
        return showGuideTip(2);
    m_tipStep = 0;
    m_tipPos1 = m_tipPos2 = {};
    m_scrollView->setTouchEnabled(true);
}

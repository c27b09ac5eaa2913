#include "view/popup/settings/HowToPlayView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
constexpr const char* heading = "1";
constexpr const char* paragraph = "2";
constexpr float bottomBar = 140; // below the scroll; a touch there closes it

int countRows()
{
    return static_cast<int>(rowsOf("howtoPlay").size());
}

const ValueDict* rowAt(int index)
{
    constexpr int firstId = 9300;
    return rowOf(firstId + index);
}
} // namespace

HowToPlayView::HowToPlayView() = default;

HowToPlayView::~HowToPlayView() = default;

HowToPlayView* HowToPlayView::create()
{
    return createWith<HowToPlayView>(&HowToPlayView::init);
}

bool HowToPlayView::init()
{
    PopupBaseView::init();
    const Size window = Director::shared()->getWinSize();
    if (Node* root = CCBLoadFile("TIPS_how_to_play", this, this))
        root->setContentSize({window.width, window.height - bottomBar});
    setContentSize(window);
    setTitleName(localText("101216"));
    m_list->setContentSize({m_list->getContentSize().width, window.height - 400});
    m_list->setPositionY(m_list->getContentSize().height - 120);
    m_bottom->setPositionY(-122);
    m_tableView = ListView::in(m_list, {640, 80}, countRows,
                               [this](int i) { return m_tableView->cell<HowToPlayCell>(i); });
    m_tableView->setCellSizes([this](int i) { return Size(640, heightOf(i)); });
    m_tableView->setTouchPriority(1);
    m_tableView->onScroll([this] { showWhetherMore(); });
    m_tableView->reloadData();
    showWhetherMore();
    m_bg->setPreferredSize({640, 240});
    schedule(&HowToPlayView::HTPAnim, 0.1f, UINT_MAX, 0.5f);
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool HowToPlayView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_list, m_bg, m_bottom);
}

void HowToPlayView::showWhetherMore()
{
    m_bottom->setVisible(!m_tableView->shownCell(countRows() - 1));
}

/** The scroll unrolls by one step. */
void HowToPlayView::HTPAnim(float /*seconds*/)
{
    constexpr float step = 100;
    const float height = m_bg->getPreferredSize().height + step;
    m_bg->setPreferredSize({640, height});
    m_list->moveBy(0, -step);
    m_bottom->moveBy(0, -step);
    if (height < 850)
        return;
    const float window = Director::shared()->getWinSize().height;
    m_bg->setPreferredSize({640, window - bottomBar});
    m_list->setPositionY(-120);
    m_bottom->setPositionY(280 - window);
    unschedule(&HowToPlayView::HTPAnim);
}

/** Estimated from the text's length: a label for each row would take too long. */
float HowToPlayView::heightOf(int index)
{
    if (index < static_cast<int>(m_heights.size()))
        return static_cast<float>(m_heights[index]);
    const ValueDict* row = rowAt(index);
    const std::string level = row->getText("level");
    float height = 0;
    if (level == heading)
    {
        height = 90;
    }
    else if (level == paragraph)
    {
        const auto bytes = static_cast<float>(localText(row->getText("content")).size());
        const std::string picture = row->getText("image");
        height = std::ceil(bytes / 38.3f) * 28.5f + 40;
        if (!picture.empty())
            height += CCLoadSprite::createSprite(picture + ".png")->getContentSize().height + 50;
    }
    m_heights.push_back(static_cast<int>(height));
    return height;
}

bool HowToPlayView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void HowToPlayView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (touch->getLocation().y < bottomBar)
        closeSelf();
}

// A row

HowToPlayCell* HowToPlayCell::create(int index)
{
    return createWith<HowToPlayCell>(&HowToPlayCell::init, index);
}

bool HowToPlayCell::init(int index)
{
    CCBLoadFile("TIPS_how_to_play_cell", this, this);
    m_contextText->setDimensions({460, 0});
    setContentSize({640, 130});
    setData(index);
    return true;
}

void HowToPlayCell::setData(int index)
{
    const ValueDict* row = rowAt(index);
    const std::string level = row->getText("level");
    if (level != heading && level != paragraph)
        return;
    const std::string text = localText(row->getText("content"));
    m_titleNode->setVisible(level == heading);
    m_contextNode->setVisible(level == paragraph);
    if (level == heading)
        return m_titleText->setString(text);

    m_contextText->setString(text);
    int above = index - 1;
    while (above >= 0 && rowAt(above)->getText("level") != heading)
        --above;
    m_bg->setVisible((index - 1 - above) % 2 == 1); // every second one has a stripe
    showPicture(row->getText("image"));
}

void HowToPlayCell::showPicture(const std::string& picture)
{
    constexpr int pictureTag = 0;
    m_contextNode->removeChildByTag(pictureTag);
    const float width = m_bg->getContentSize().width;
    const float textHeight = m_contextText->getContentSize().height;
    if (picture.empty())
    {
        m_bg->setContentSize({width, textHeight + 40});
        m_contextText->setPositionY(20);
        return;
    }
    Sprite* sprite = CCLoadSprite::createSprite(picture + ".png");
    const float height = sprite->getContentSize().height;
    sprite->setAnchorPoint({0.5f, 0});
    sprite->setPosition(320, 35);
    m_contextNode->addChild(sprite, 0, pictureTag);
    m_contextText->setPositionY(height + 55);
    m_bg->setContentSize({width, height + textHeight + 60});
}

bool HowToPlayCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleNode, m_contextNode, m_titleText, m_contextText, m_bg);
}

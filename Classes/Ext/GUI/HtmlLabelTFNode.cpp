/*
 * Turns a text with link markup into one label a line, with an underline and a clear touch layer
 * for each piece of a link. setTextStr takes the markup out, notes each link as a byte range of
 * what is left, breaks that into lines by measured width and lays the links over the lines they
 * cross. create only stores the text, so nothing shows until setTextStr is called. A tap on a
 * touch layer passes a web address on to GameController.
 */
#include "Ext/GUI/HtmlLabelTFNode.h"

#include "Ext/CCLoadSprite.h"
#include "controller/GameController.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr char fontName[] = "Helvetica";
constexpr Color3B textColor{56, 8, 0};
constexpr std::string_view linkBegin = "<a href=\"";
constexpr std::string_view linkMiddle = "\">";
constexpr std::string_view linkEnd = "</a>";
} // namespace

HtmlLabelTFNode* HtmlLabelTFNode::create(const std::string& text, int fontSize, float width)
{
    HtmlLabelTFNode* made = createWith<HtmlLabelTFNode>(&HtmlLabelTFNode::init);
    made->m_text = text;
    made->m_fontSize = fontSize;
    made->m_width = width;
    return made;
}

bool HtmlLabelTFNode::init()
{
    Layer::init();
    setAnchorPoint({0, 0});
    m_container = Node::create();
    addChild(m_container);
    return true;
}

void HtmlLabelTFNode::setTextStr(const std::string& text)
{
    m_text = text;
    m_container->removeAllChildren();
    std::vector<Link> links;
    const std::string shown = withoutMarkup(links);
    const float lineHeight = getTextDimension("").height;

    float y = 0;
    auto firstLink = links.begin();
    size_t next = 0;
    for (size_t begin = 0; begin < shown.size(); begin = next)
    {
        const size_t end = begin + fittingLength(shown, begin);
        // The line break is skipped here and is part of no line. This also moves an empty line on,
        // for which fittingLength gives 0: "a", two breaks and "b" become the lines "a", "" and
        // "b".
        next = end < shown.size() && shown[end] == '\n' ? end + 1 : end;
        const std::string line = shown.substr(begin, end - begin);
        y -= lineHeight;
        showLine(line, y);
        // Links that ended before this line are done with, as links and lines both go forward. One
        // that runs on stays first for the next line.
        while (firstLink != links.end() && firstLink->end <= begin)
            ++firstLink;
        for (auto link = firstLink; link != links.end() && link->begin < end; ++link)
        {
            // Clips the link to this line: one from 5 to 15 over lines of ten bytes gets a piece
            // from 5 to 10 and another from 10 to 15.
            const size_t from = std::max(link->begin, begin);
            const size_t to = std::min(link->end, end);
            const float left = getTextDimension(shown.substr(begin, from - begin)).width;
            const float right = getTextDimension(shown.substr(begin, to - begin)).width;
            addUnderLine({left, y}, {right - left, lineHeight}, link->url);
        }
    }
    m_height = -y;
    // The lines were laid downwards from 0, so three of height 20 end at -60. Raising the
    // container by 60 brings the lowest to 0.
    m_container->setPositionY(m_height);
}

/** A link that is never closed goes on to the end of the text. */
std::string HtmlLabelTFNode::withoutMarkup(std::vector<Link>& links) const
{
    std::string shown;
    size_t at = 0;
    while (at < m_text.size())
    {
        const size_t begin = m_text.find(linkBegin, at);
        const size_t middle =
            begin == std::string::npos ? begin : m_text.find(linkMiddle, begin + linkBegin.size());
        // Without a complete opening tag the rest of the text is shown as it was written.
        if (middle == std::string::npos)
            break;
        shown.append(m_text, at, begin - at);
        const size_t urlBegin = begin + linkBegin.size();
        const size_t textBegin = middle + linkMiddle.size();
        const size_t end = std::min(m_text.find(linkEnd, textBegin), m_text.size());
        // The range is taken before the link's text is appended: after "Hi ", a link reading "me"
        // goes from 3 to 5.
        links.push_back(
            {shown.size(), shown.size() + end - textBegin, m_text.substr(urlBegin, middle - urlBegin)});
        shown.append(m_text, textBegin, end - textBegin);
        // Capped for a link that is never closed, because append throws when told to start beyond
        // the end of the text.
        at = std::min(end + linkEnd.size(), m_text.size());
    }
    return shown.append(m_text, at);
}

/** Up to the end of the line or the last word that has room, else the last character; one always has. */
size_t HtmlLabelTFNode::fittingLength(const std::string& text, size_t begin) const
{
    const std::string_view rest = std::string_view(text).substr(begin);
    if (rest.starts_with('\n'))
        return 0;
    const auto fits = [&](int count)
    {
        const std::string part = firstCharacters(rest, count);
        return part.find('\n') == std::string::npos && getTextDimension(part).width <= m_width;
    };
    // Doubles the count while it fits, then halves the gap between most and tooMany. If 13
    // characters have room, it tries 2, 4, 8 and 16, then 12, 14 and 13. Starting at 1 without a
    // test makes sure that the caller moves on even in a very narrow field.
    int most = 1;
    while (firstCharacters(rest, most).size() < rest.size() && fits(most * 2))
        most *= 2;
    int tooMany = most * 2;
    while (tooMany - most > 1)
    {
        const int middle = (most + tooMany) / 2;
        (fits(middle) ? most : tooMany) = middle;
    }
    const size_t length = firstCharacters(rest, most).size();
    if (length == rest.size() || rest[length] == '\n')
        return length;
    // Looks one byte further than what fits, so a word that ends just before a blank stays on the
    // line. In "ab cd ef", room for 5 characters gives 6 bytes, and room for 4 gives 3.
    const size_t blank = rest.substr(0, length + 1).rfind(' ');
    return blank == std::string_view::npos ? length : blank + 1;
}

void HtmlLabelTFNode::showLine(const std::string& text, float y)
{
    SystemLabel* label = SystemLabel::create(text, fontName, static_cast<float>(m_fontSize));
    label->setAnchorPoint({0, 0});
    label->setPosition(Point(0, y));
    label->setColor(textColor);
    m_container->addChild(label);
}

void HtmlLabelTFNode::addUnderLine(const Point& place, const Size& size, const std::string& url)
{
    NineSprite* line = CCLoadSprite::createScale9Sprite("Mail_line_text.png");
    line->setAnchorPoint({0, 0.5f});
    line->setPosition(place);
    line->setPreferredSize({size.width, line->getContentSize().height});
    m_container->addChild(line);
    HtmlBGTouchLayer* layer = HtmlBGTouchLayer::create(size, url);
    layer->setPosition(place);
    m_container->addChild(layer);
}

Size HtmlLabelTFNode::getTextDimension(const std::string& text) const
{
    const bool isEmpty = text.empty() || text == "\n";
    // An empty line has nothing to measure, so a sample word lends its height. setTextStr gets its
    // line height this way.
    const Size size =
        SystemLabel::measure(isEmpty ? "sample" : text, fontName, static_cast<float>(m_fontSize));
    return {isEmpty ? 0 : size.width, size.height};
}

HtmlBGTouchLayer* HtmlBGTouchLayer::create(const Size& size, const std::string& url)
{
    HtmlBGTouchLayer* layer = createWith<HtmlBGTouchLayer>(&Layer::init);
    layer->m_url = url;
    layer->setAnchorPoint({0, 0});
    layer->setContentSize(size);
    layer->setTouchMode(TouchMode::oneByOne);
    layer->setTouchPriority(-3);
    // The touch stays open to others, so a list underneath can still be dragged from a link.
    layer->setSwallowsTouches(false);
    layer->setTouchEnabled(true);
    return layer;
}

bool HtmlBGTouchLayer::isInside(const Touch* touch) const
{
    // The bounding box is in the parent's coordinates, so the touch has to be converted to those.
    return getParent() && boundingBox().containsPoint(getParent()->convertTouchToNodeSpace(touch));
}

bool HtmlBGTouchLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchStart = touch->getLocation();
    return isInside(touch);
}

void HtmlBGTouchLayer::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float drag = 10;
    const Point way = touch->getLocation() - m_touchStart;
    const bool isWeb = m_url.starts_with("http://") || m_url.starts_with("https://");
    // A finger that went more than 10 along either axis was dragging: a way of (6, 10) opens the
    // link, (0, 11) does not.
    if (isWeb && std::fabs(way.x) <= drag && std::fabs(way.y) <= drag && isInside(touch))
        GameController::getInstance()->goTurntoUrl(m_url);
}

#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Layer.h"

#include <string>
#include <vector>

/** A text in lines of a fixed width, in which `<a href="URL">links</a>` are underlined and open when tapped.
 */
class HtmlLabelTFNode : public Layer
{
public:
    static HtmlLabelTFNode* create(const std::string& text, int fontSize, float width);
    bool init() override;

    void setTextStr(const std::string& text);
    /** The width asked for and the height of all lines. */
    Size getContentSize() const { return {m_width, m_height}; }
    /** That of one line; without a width for an empty one. */
    Size getTextDimension(const std::string& text) const;

private:
    /** A part of the text as it is shown, in bytes. */
    struct Link
    {
        size_t begin;
        size_t end;
        std::string url;
    };
    std::string withoutMarkup(std::vector<Link>& links) const;
    size_t fittingLength(const std::string& text, size_t begin) const;
    void showLine(const std::string& text, float y);
    void addUnderLine(const Point& place, const Size& size, const std::string& url);

    std::string m_text;
    int m_fontSize = 0;
    float m_width = 0;
    float m_height = 0;
    CCSafeObject<Node> m_container;
};

/** Lies clear over a link and opens it. */
class HtmlBGTouchLayer : public Layer
{
public:
    static HtmlBGTouchLayer* create(const Size& size, const std::string& url);
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool isInside(const Touch* touch) const;

    std::string m_url;
    Point m_touchStart;
};

#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/node/Node.h"

class CCClipNode;

/** A line of news. Texts that don't fit the strip run through it from right to left, round and round. */
class RollingText : public Node
{
public:
    static RollingText* create(ValueArray* texts, int width, const Color3B& color);
    /** For the texts to come. */
    void setFontColor(const Color3B& color) { m_fontColor = color; }
    /** Of the last text that was laid out at the start. */
    int getWidth() const { return m_itemWidth; }

    void onEnter() override;
    void onExit() override;

private:
    void step(float seconds);
    void layOut();
    /** The next text, and how wide it is. */
    int append(int x);

    CCSafeObject<ValueArray> m_texts;
    CCClipNode* m_clipNode = nullptr;
    Color3B m_fontColor;
    int m_width = 0;
    int m_itemWidth = 0;
    int m_next = 0;
    bool m_scrolls = false;
};

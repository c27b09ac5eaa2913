#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/node/Node.h"

#include <string>

class CCClipNode;
class CCLabelQJTTF;

/** One line of text that rolls through a window. The node's place is the window's centre. */
class FlyRollingText : public Node
{
public:
    /** Width in points, speed in points a second. A repeat count of 0 rolls for ever. */
    static FlyRollingText* create(const std::string& text, float width, float fontSize, const Color3B& color,
                                  float speed, int repeatCount, const std::string& iconName = "");
    bool init() override;
    void rollText();
    /** The end of one roll; after the last one the line removes itself. */
    void stopAction();
    /** Seconds until the line removes itself; 0 when it never does. */
    float getRollingTime() const;

private:
    std::string m_text;
    float m_width = 0;
    float m_fontSize = 0;
    Color3B m_color;
    float m_speed = 0;
    int m_repeatCount = 0;
    int m_rollsDone = 0;
    std::string m_iconName;
    Size m_lineSize;
    CCSafeObject<CCLabelQJTTF> m_label;
    CCSafeObject<Node> m_container;
    CCSafeObject<CCClipNode> m_clip;
};

#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/node/Node.h"

#include <string>

/** One line of text that rolls through a window. The node's place is the window's centre. */
class FlyRollingText : public Node
{
public:
    /** Width in points, speed in points a second. A repeat count of 0 rolls for ever. */
    static FlyRollingText* create(const std::string& text, float width, float fontSize, const Color3B& color,
                                  float speed, int repeatCount, const std::string& iconName = "");
    /** Seconds until the line removes itself; 0 when it never does. */
    float getRollingTime() const { return static_cast<float>(m_repeatCount) * timeOfOneRoll(); }

private:
    bool init(const std::string& text, float width, float fontSize, const Color3B& color, float speed,
              int repeatCount, const std::string& iconName);
    void rollText();
    void stopAction();
    float timeOfOneRoll() const { return (m_width + m_lineSize.width) / m_speed; }

    float m_width = 0;
    float m_speed = 0;
    int m_repeatCount = 0;
    int m_rollsDone = 0;
    Size m_lineSize;
    CCSafeObject<Node> m_container; // the icon and the text
};

#pragma once

#include "engine/node/Node.h"

#include <string>

class CCLabelQJ;

/** One text of a `RollingText`. */
class RollRender : public Node
{
public:
    static RollRender* create(const std::string& text, const Color3B& color);
    /** The width of the text as shown, in whole points. */
    int getW() const;

private:
    CCLabelQJ* m_label = nullptr; // the only child
};

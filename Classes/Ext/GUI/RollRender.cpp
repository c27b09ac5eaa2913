/*
 * Wraps one label in a node and anchors it at the bottom left, so the node's x is the text's left
 * edge and x plus getW its right.
 */
#include "Ext/GUI/RollRender.h"

#include "Ext/GUI/CCLabelQJ.h"

RollRender* RollRender::create(const std::string& text, const Color3B& color)
{
    auto* render = createWith<RollRender>(&Node::init);
    render->m_label = CCLabelQJ::create();
    render->m_label->setFontSize(26);
    render->m_label->setColor(color);
    render->m_label->setAnchorPoint({0, 0});
    render->addChild(render->m_label);
    render->m_label->setString(text);
    return render;
}

int RollRender::getW() const
{
    return static_cast<int>(m_label->getShownSize().width);
}

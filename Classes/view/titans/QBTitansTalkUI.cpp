/*
 * Shows a randomly chosen line on a paper background sized to fit; setup must run before there is
 * a line to see.
 */
#include "view/titans/QBTitansTalkUI.h"

#include "Ext/CCLoadSprite.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"

#include <cstdlib>

QBTitansTalkUI* QBTitansTalkUI::create()
{
    return createWith<QBTitansTalkUI>(&QBTitansTalkUI::init);
}

bool QBTitansTalkUI::init()
{
    m_bg = CCLoadSprite::createScale9Sprite("UI_paper_3.png");
    m_bg->setPosition(0, -5);
    addChild(m_bg);
    m_text = SystemLabel::create("", "Arial", 16, {160, 0});
    addChild(m_text);
    return true;
}

void QBTitansTalkUI::setup()
{
    constexpr int firstLine = 161017;
    constexpr int lines = 92;
    int id = m_textId;
    // drand48 stays below 1, so ids run from 161017 to 161108. Drawing repeats until the id
    // differs from the last; the initial -1 matches none.
    while (id == m_textId)
        id = firstLine + static_cast<int>(drand48() * lines);
    m_textId = id;
    const std::string line = localText(std::to_string(id));
    m_text->setString(line.empty() ? "- .-!" : line);
    const Size size = m_text->getContentSize();
    m_bg->setContentSize({size.width + 20, size.height + 20});
}

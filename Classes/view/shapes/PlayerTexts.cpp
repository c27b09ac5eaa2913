/*
 * Prepares what players wrote for a label or a sentence of the game: some functions change the
 * text itself, one squeezes the label instead, and one puts names into a localized text.
 */
#include "view/shapes/PlayerTexts.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>

std::string plainLine(const std::string& text, size_t letters)
{
    constexpr size_t longestLetter = 4; // bytes
    std::string line;
    size_t count = 0;
    for (const unsigned char byte : text)
    {
        // Letters are counted at their first byte, so the cut never splits one. The limit in
        // bytes, 240 for 60 letters, also stops a text whose bytes begin no letter.
        if ((beginsCharacter(byte) && ++count > letters) || line.size() >= letters * longestLetter)
            return line + "...";
        // The byte is unsigned; as a negative char, a part of a longer letter would count as a
        // control character.
        line += byte < ' ' ? ' ' : static_cast<char>(byte);
    }
    return line;
}

std::string withoutMarkup(const std::string& text)
{
    return CCCommonUtils::replaceString(text, "[", "[\u200B"); // a space of no width
}

void showFittedName(SystemLabel* label, const std::string& name, float width)
{
    if (!label)
        return;
    const float room = width * screenZoom();
    label->setString(name);
    // With room for 100, a width of 400 and a vertical scale of 0.5, the name takes 200 and gets
    // 0.5 * 0.5 = 0.25. The lower bound of 1 prevents a division by zero for an empty name.
    label->setScaleX(label->getScaleY() *
                     std::min(1.f, room / std::max(1.f, label->getContentSize().width * label->getScaleY())));
}

std::string textWithNames(const std::string& textId, const std::vector<std::string>& names)
{
    // From the end, so that no name is searched.
    std::string text = localText(textId);
    for (size_t at = text.size(); at-- > 0;)
        for (size_t i = 0; i < names.size(); ++i)
            if (const std::string mark = "{" + std::to_string(i) + "}";
                text.compare(at, mark.size(), mark) == 0)
            {
                text.replace(at, mark.size(), names[i]);
                break;
            }
    return text;
}

/*
 * Keeps one unfinished text for each place in UserDefaults, under a key that both functions get
 * from keyOf. Taking the text removes it, so a second call returns "".
 */
#include "Ext/UnsentText.h"

#include "Ext/OuterPage.h"
#include "Ext/PlayerKey.h"
#include "engine/files/UserDefaults.h"

static std::string keyOf(const std::string& place)
{
    return playerKey("unsent_" + place);
}

void keepUnsentText(const std::string& place, const std::string& text)
{
    // An empty text doesn't replace one that was kept before.
    if (OuterPage::isClosingPopups() && !text.empty())
        UserDefaults::shared()->setText(keyOf(place), text);
}

std::string takeUnsentText(const std::string& place)
{
    const std::string text = UserDefaults::shared()->getText(keyOf(place));
    if (!text.empty())
        UserDefaults::shared()->remove(keyOf(place));
    return text;
}

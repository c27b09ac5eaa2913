/*
 * Turns a mail's text into a rich label whose links can be tapped. Links rewrites the text and
 * keeps the addresses in the order of the links; createLinkedText then gives each link in the
 * label a callback with its number, and a tap uses that number to find the address again. The
 * numbering in the label and in m_addresses must therefore stay the same.
 */
#include "view/popup/mail/LinkedText.h"

#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Ext/ScalarIn.h"
#include "controller/GameController.h"
#include "controller/LuaController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "view/popup/mail/ReportParts.h"

#include <vector>

namespace
{
/** Its own object, so that the text does not hold the view that holds it. */
class Links : public RefObject
{
public:
    explicit Links(bool isFromPlayer) : m_isFromPlayer(isFromPlayer) {}
    /** Puts the label's markup in place of each link, and remembers its address. */
    std::string read(const std::string& text)
    {
        constexpr std::string_view opening = "<a href=\"";
        constexpr std::string_view afterAddress = "\">";
        constexpr std::string_view closing = "</a>";
        // A player's text goes through withoutMarkup piece by piece, before the label's own tags
        // are joined on, so that these still work and his do not.
        const auto shown = [this](const std::string& part)
        { return m_isFromPlayer ? withoutMarkup(part) : part; };
        std::string marked;
        size_t begin = 0;
        while (true)
        {
            const size_t link = text.find(opening, begin);
            // Searching from npos finds nothing, so a failed step carries through to the one check
            // below. Adding to npos must be avoided, as it would wrap round: npos + 9 is 8, and
            // the search would go on from there.
            const size_t address = link == std::string::npos ? link : link + opening.size();
            const size_t addressEnd = text.find(afterAddress, address);
            const size_t words =
                addressEnd == std::string::npos ? addressEnd : addressEnd + afterAddress.size();
            const size_t end = text.find(closing, words);
            // A link that lacks any of its three marks is shown as plain text along with all that
            // follows.
            if (link == std::string::npos || addressEnd == std::string::npos || end == std::string::npos)
                return marked + shown(text.substr(begin));
            marked += shown(text.substr(begin, link - begin));
            marked += "[u][color=ff0000ff][link bg=00000000 bg_click=00000000]";
            marked += shown(text.substr(words, end - words)) + "[/link][/color][/u]";
            // For a link at 3 with an address of 8 characters, address is 12, addressEnd 20 and
            // words 22. If the words have 4 letters, end is 26 and the next search begins at 30.
            m_addresses.push_back(text.substr(address, addressEnd - address));
            begin = end + closing.size();
        }
    }
    size_t count() const { return m_addresses.size(); }

    void onLinkClicked(RefObject* index)
    {
        LOG_HERE("on link clicked");
        // A -1 becomes the largest size_t, so the one comparison below catches a missing number as
        // well as one too high.
        const auto link = static_cast<size_t>(numberIn(index, -1));
        if (link >= m_addresses.size())
            return;
        const std::string& address = m_addresses[link];
        // The comparison minds upper and lower case. It binds only mails from players; others may
        // carry any address that is not empty.
        const bool isOnWeb = address.starts_with("http://") || address.starts_with("https://");
        if (address.empty() || (m_isFromPlayer && !isOnWeb))
            return;
        const std::string url = LuaController::getInstance()->encodeUrl(address);
        LOG_HERE("link url [%s]", url.c_str());
        GameController::getInstance()->goTurntoUrl(url);
    }

private:
    const bool m_isFromPlayer;
    std::vector<std::string> m_addresses;
};
} // namespace

CCRichLabelTTF* createLinkedText(const std::string& text, const LinkedTextLook& look)
{
    // The safe pointer takes a share of its own, and the release gives up the one from new. After
    // this function the callbacks in the label keep the object alive.
    const CCSafeObject<Links> links = new Links(look.isFromPlayer);
    links->release();
    std::string marked = "[color=" + look.color + "]" + links->read(text) + "[/color]";
    if (links->count() > 0)
        marked += "\n";
    CCRichLabelTTF* label = CCRichLabelTTF::create(marked, "Helvetica", look.fontSize, Size(look.width, 0),
                                                   HorizontalAlignment::left);
    // The boxed number is the link's place in m_addresses, so read must have run before.
    for (int link = static_cast<int>(links->count()) - 1; link >= 0; --link)
        label->setLinkTarget(link,
                             ObjectCallback::create(links, &Links::onLinkClicked, BoxedInt::create(link)));
    return label;
}

#pragma once

#include "engine/node/Node.h"

#include <functional>
#include <string>

class CCEditText;
class CommandBase;
class EditBox;
class InputFieldMultiLine;

/**
 * What the player has written in a field and not sent. It lies on the device under his account, so it
 * outlives the call that closes the page, the log-in behind a long absence, and the game's end:
 *
 *     m_draft = Draft::in(m_field, "room_" + roomId); // a child of the field
 *
 * The place says whom the text is for, and nobody else's field shows it. What the page itself has put into
 * the field is no draft.
 */
class Draft : public Node
{
public:
    /** What was left there is in the field again. */
    static Draft* in(InputFieldMultiLine* field, const std::string& place);
    static Draft* in(CCEditText* field, const std::string& place);
    static Draft* in(EditBox* field, const std::string& place);
    /**
     * For a page that opens blank: who closes it himself gives the text up. A close button of the page's own
     * says `forget`. Any other end, such as a welcome that closes all popups, isn't his.
     */
    void endsWithPage() { m_endsWithPage = true; }
    /** The player closes the popup on top, by the title bar or the back key. */
    static void leavePage();
    /** The page puts this into the field, for the player to change. */
    void begin(const std::string& text);
    void forget();
    /** Whether something waits there, or stands in an open page. */
    bool isKept() const;
    /** What the field says waits there again, though its page may have closed; unless he has begun anew. */
    void giveBack();
    /**
     * For a text that leaves the field with its order: unless the server takes it, it is a draft again. The
     * page is kept until then, and hears of the end.
     */
    void send(const std::string& text, CommandBase* command, RefObject* page, Handler<RefObject*> taken = {},
              Handler<RefObject*> refused = {});

private:
    class SentText;

    template <class Field>
    static Draft* make(Field* field, const std::string& place);
    void watch();
    void keep(const std::string& text);
    void keepText(float seconds);
    void showKept(RefObject* object);
    void onPageLeft(RefObject* object);

    // Of the field, which is the parent
    std::function<std::string()> m_read;
    std::function<void(const std::string&)> m_write;
    std::string m_text; // when it was last looked at
    std::string m_key;
    std::string m_kept; // there, by this page or when it was last looked at
    bool m_endsWithPage = false;
};

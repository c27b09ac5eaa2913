#pragma once

#include "engine/node/Node.h"

#include <string>

class CommandBase;
class InputFieldMultiLine;

/**
 * What the player has written in a field and not sent. It lies on the device under his account, so it
 * outlives the call that closes the page, the log-in behind a long absence, and the game's end:
 *
 *     m_draft = Draft::in(m_field, "room_" + roomId); // a child of the field
 *
 * The place says whom the text is for, and nobody else's field shows it.
 */
class Draft : public Node
{
public:
    /** What was left there is in the field again. */
    static Draft* in(InputFieldMultiLine* field, const std::string& place);
    /** For a page that opens blank: who closes it himself gives the text up. */
    void endsWithPage() { m_endsWithPage = true; }
    void forget() const;
    /** Whether something waits there, or stands in an open page. */
    bool isKept() const;
    /** What the field says waits there again, though its page has closed. */
    void giveBack();
    /**
     * For a text that leaves the field with its order: unless the server takes it, it is a draft again. The
     * page is kept until then, and hears of a success.
     */
    void send(const std::string& text, CommandBase* command, RefObject* page, Handler<RefObject*> taken = {});

private:
    class SentText;

    void keepText(RefObject* object);
    void showKept(RefObject* object);

    InputFieldMultiLine* m_field = nullptr; // the parent
    std::string m_key;
    bool m_endsWithPage = false;
};

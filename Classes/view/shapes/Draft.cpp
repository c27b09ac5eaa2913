/*
 * Stores a field's text on the device whenever it differs from what was last seen, and writes
 * stored text back when the draft is made, enters the stage or hears `returned`. `m_text`
 * remembers the field and `m_kept` the store, so a change on either side is told apart from one
 * this draft made itself. Sending removes the stored text first; a `SentText` then holds it until
 * the reply and stores it again on failure.
 */
#include "view/shapes/Draft.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/PopupViewController.h"
#include "engine/control/EditBox.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <utility>

namespace
{
constexpr const char* returned = "msg.draft.returned"; // the field may be open by then
constexpr const char* pageLeft = "msg.draft.page_left";

std::string keyOf(const std::string& place)
{
    return player().uid + "draft_" + place;
}

std::string stored(const std::string& key)
{
    return UserDefaults::shared()->getText(key);
}

// An empty text leaves no entry, so an empty read means that there is no draft.
void storeUnder(const std::string& key, const std::string& text)
{
    if (text.empty())
        UserDefaults::shared()->remove(key);
    else
        UserDefaults::shared()->setText(key, text);
}

// As a plain function it is preferred to the template below, which calls `getText`.
std::string textOf(CCEditText* field)
{
    return field->getString();
}

std::string textOf(const auto* field)
{
    return field->getText();
}

void fill(CCEditText* field, const std::string& text)
{
    field->setString(text);
}

void fill(auto* field, const std::string& text)
{
    field->setText(text);
}
} // namespace

/** Each waits for its own reply, which may come after a log-out. What was begun meanwhile comes first. */
class Draft::SentText : public RefObject
{
public:
    SentText(std::string key, std::string text, RefObject* page, Handler<RefObject*> taken,
             Handler<RefObject*> refused)
        : m_key(std::move(key)), m_text(std::move(text)), m_page(page), m_taken(taken), m_refused(refused)
    {
    }
    void succeeded(RefObject* result) { m_taken(m_page, result); }
    void failed(RefObject* result)
    {
        // `send` has emptied this place beforehand, so text found here was written later and must
        // not be overwritten.
        if (stored(m_key).empty())
        {
            storeUnder(m_key, m_text);
            post(returned);
        }
        m_refused(m_page, result);
    }

private:
    const std::string m_key;
    const std::string m_text;
    const CCSafeObject<RefObject> m_page;
    const Handler<RefObject*> m_taken;
    const Handler<RefObject*> m_refused;
};

Draft* Draft::in(InputFieldMultiLine* field, const std::string& place)
{
    return make(field, place);
}

Draft* Draft::in(CCEditText* field, const std::string& place)
{
    return make(field, place);
}

Draft* Draft::in(EditBox* field, const std::string& place)
{
    return make(field, place);
}

template <class Field>
Draft* Draft::make(Field* field, const std::string& place)
{
    auto* draft = new Draft;
    draft->autorelease();
    // Both functions hold the bare field pointer, so the draft must not outlive the field. `watch`
    // uses them and the key, so it comes after all three.
    draft->m_read = [field] { return textOf(field); };
    draft->m_write = [field](const std::string& text) { fill(field, text); };
    draft->m_key = keyOf(place);
    draft->watch();
    field->addChild(draft);
    return draft;
}

void Draft::watch()
{
    // Taken before the stored text is shown: what the page has put in counts as seen and is not
    // stored as a draft.
    m_text = m_read();
    showKept(nullptr);
    schedule(&Draft::keepText);
    // Another page may have sent the text meanwhile, or written on.
    whileOnStage([this] { showKept(nullptr); }, [this] { keepText(0); });
    observeOnStage(this, returned, &Draft::showKept, Missed::forget);
    observeOnStage(this, pageLeft, &Draft::onPageLeft, Missed::forget);
}

void Draft::leavePage()
{
    post(pageLeft);
}

void Draft::onPageLeft(RefObject* /*object*/)
{
    // Climbs from the draft towards the popup on top; a draft that is not inside it ends at null
    // and keeps its text.
    const Node* left = PopupViewController::getInstance()->getCurrentPopupView();
    const Node* page = this;
    while (page && page != left)
        page = page->getParent();
    if (m_endsWithPage && page)
        forget();
}

void Draft::begin(const std::string& text)
{
    m_write(text);
    // Read back rather than copied, in case the field alters what it is given; `keepText` would
    // otherwise store the difference as a draft.
    m_text = m_read();
}

void Draft::forget()
{
    // Marks the present text as seen, or `keepText` would store it again.
    m_text = m_read();
    if (stored(m_key) == m_kept) // else another page has written there
        keep("");
}

bool Draft::isKept() const
{
    return !stored(m_key).empty();
}

void Draft::giveBack()
{
    if (isKept())
        return;
    keep(m_read());
    post(returned);
}

void Draft::keep(const std::string& text)
{
    m_kept = text;
    storeUnder(m_key, text);
}

void Draft::keepText(float /*seconds*/)
{
    const std::string text = m_read();
    if (text == m_text)
        return;
    m_text = text;
    keep(text);
}

void Draft::showKept(RefObject* /*object*/)
{
    const std::string kept = stored(m_key);
    // An entry removed elsewhere reads as empty, which differs from `m_kept` and so clears this
    // field too.
    if (kept == m_kept)
        return;
    m_kept = kept;
    begin(kept);
}

void Draft::send(const std::string& text, CommandBase* command, RefObject* page, Handler<RefObject*> taken,
                 Handler<RefObject*> refused)
{
    forget();
    const CCSafeObject<SentText> sent = new SentText(m_key, text, page, taken, refused);
    sent->release();
    request(sent, command).orElse(&SentText::failed).then(&SentText::succeeded);
}

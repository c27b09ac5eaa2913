#include "view/shapes/Draft.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/OuterPage.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <utility>

namespace
{
constexpr const char* returned = "msg.draft.returned"; // the field may be open by then

std::string keyOf(const std::string& place)
{
    return player().uid + "draft_" + place;
}

std::string stored(const std::string& key)
{
    return UserDefaults::shared()->getText(key);
}

void storeUnder(const std::string& key, const std::string& text)
{
    if (text.empty())
        UserDefaults::shared()->remove(key);
    else
        UserDefaults::shared()->setText(key, text);
}
} // namespace

/** Each waits for its own reply, which may come after a log-out. What was begun meanwhile comes first. */
class Draft::SentText : public RefObject
{
public:
    SentText(std::string key, std::string text, RefObject* page, Handler<RefObject*> taken)
        : m_key(std::move(key)), m_text(std::move(text)), m_page(page), m_taken(taken)
    {
    }
    void succeeded(RefObject* result) { m_taken(m_page, result); }
    void failed(RefObject* /*result*/)
    {
        if (!stored(m_key).empty())
            return;
        storeUnder(m_key, m_text);
        post(returned);
    }

private:
    const std::string m_key;
    const std::string m_text;
    const CCSafeObject<RefObject> m_page;
    const Handler<RefObject*> m_taken;
};

Draft* Draft::in(InputFieldMultiLine* field, const std::string& place)
{
    auto* draft = new Draft;
    draft->autorelease();
    draft->m_field = field;
    draft->m_key = keyOf(place);
    draft->isKept() ? draft->showKept(nullptr) : draft->keepText(nullptr);
    draft->whileOnStage(
        [draft]
        {
            // Another page may have sent the text meanwhile, or written on.
            draft->m_endsWithPage ? draft->keepText(nullptr) : draft->showKept(nullptr);
        },
        [draft]
        {
            if (draft->m_endsWithPage && !OuterPage::isClosingPopups())
                draft->forget();
        });
    observeOnStage(draft, InputFieldMultiLine::textChanged, &Draft::keepText, Missed::forget);
    observeOnStage(draft, returned, &Draft::showKept, Missed::forget);
    field->addChild(draft);
    return draft;
}

void Draft::forget() const
{
    storeUnder(m_key, "");
}

bool Draft::isKept() const
{
    return !stored(m_key).empty();
}

void Draft::giveBack()
{
    keepText(nullptr);
    post(returned);
}

void Draft::keepText(RefObject* /*object*/)
{
    storeUnder(m_key, m_field->getText());
}

void Draft::showKept(RefObject* /*object*/)
{
    if (const std::string text = stored(m_key); text != m_field->getText())
        m_field->setText(text);
}

void Draft::send(const std::string& text, CommandBase* command, RefObject* page, Handler<RefObject*> taken)
{
    const CCSafeObject<SentText> sent = new SentText(m_key, text, page, taken);
    sent->release();
    request(sent, command).orElse(&SentText::failed).then(&SentText::succeeded);
}

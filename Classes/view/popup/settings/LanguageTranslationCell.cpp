/*
 * Shows one language with a switch and keeps its state in the user defaults. What is stored is the
 * exception: no text means that the chat translates the language, "1" means that it doesn't, so a
 * language never touched is on. A touch that ends as a tap goes to touchEvent, which stores the
 * new state, redraws the switch and tells the chat.
 */
#include "view/popup/settings/LanguageTranslationCell.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "view/shapes/OnStage.h"

std::vector<ValueDict*> LanguageTranslationCell::getLanguages()
{
    std::vector<ValueDict*> languages;
    // A row whose "open" is "1" gets no switch.
    for (ValueDict* language : rowsOf("changeLanguage"))
        if (language->getText("open") != "1")
            languages.push_back(language);
    return languages;
}

LanguageTranslationCell* LanguageTranslationCell::create(ValueDict* item)
{
    return createWith<LanguageTranslationCell>(&LanguageTranslationCell::init, item);
}

bool LanguageTranslationCell::init(ValueDict* item)
{
    loadLayout(this, "LanguageTranslationSettingCell");
    setData(item);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

void LanguageTranslationCell::setData(ValueDict* item)
{
    m_info = item;
    m_nameText->setString(localText(item->getText("name")));
    show(UserDefaults::shared()->getText(getKey()).empty());
}

std::string LanguageTranslationCell::getKey() const
{
    // For the type "en" this is "LanguageTranslation.set.en". Another form of the key would lose
    // the choices already saved and turn those languages on again.
    return "LanguageTranslation.set." + m_info->getText("type");
}

void LanguageTranslationCell::show(bool translates)
{
    m_touchBtnOpenBg->setVisible(translates);
    m_touchBtnCloseBg->setVisible(!translates);
    m_touchBtn->setPositionX(translates ? 62.5f : 2);
}

bool LanguageTranslationCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameText, m_touchBtnOpenBg, m_touchBtnCloseBg, m_touchBtn);
}

bool LanguageTranslationCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_touchBtnCloseBg, touch) && isTouchUnclipped(this, touch);
}

void LanguageTranslationCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved more than 30 up or down was scrolling the list, so the switch stays.
    if (movedY(touch) <= 30)
        touchEvent();
}

void LanguageTranslationCell::touchEvent()
{
    UserDefaults* saved = UserDefaults::shared();
    // This is the new state, not the old one: a stored "1" means off, so the tap turns translation
    // on and empties the entry.
    const bool translates = !saved->getText(getKey()).empty();
    saved->setText(getKey(), translates ? "" : "1");
    show(translates);
    // Follows the change of the entry, so the defaults hold the new state when the chat is told.
    ChatController::getInstance()->setDisableTranslateLang();
    saved->flush();
}

/*
 * Offers the languages of the texts and the switches of the chat's translation as two rows of one
 * list. Each row is a section that fills itself with smaller cells, and heightOf works out its
 * height from the same counts without building it. A tap on a language leads through a dialog to
 * touchEvent, which saves the choice, sets up the texts again, logs out and removes the popups.
 */
#include "view/popup/settings/LanguageSettingView.h"

#include "Net/command/LogoutCommand.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/settings/LanguageTranslationCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace
{
struct Language
{
    const char* name; // in itself
    const char* icon;
    // Names the text file and is saved as the preferred language, so it has to equal what
    // getLanguageFileName gives.
    const char* type;
    const char* code; // the text with its name in the present language
};
constexpr Language known[] = {{"English", "GbUs", "en", "102913"},   {"Français", "FR", "fr", "102917"},
                              {"Deutsch", "DE", "de", "102919"},     {"Español", "ES", "es", "102916"},
                              {"Português", "BrPr", "pt", "102918"}, {"简体中文", "CN", "zh_CN", "102914"},
                              {"繁體中文", "TW", "zh_TW", "102915"}};

/** Those whose texts the app has brought along. */
const std::vector<Language>& languages()
{
    // Filled at the first call and the same from then on, so a place in it stays valid as the
    // index of a cell.
    static const std::vector<Language> packaged = []
    {
        std::vector<Language> found;
        for (const Language& language : known)
            if (CCFileUtils::shared()->isFileExist("local/text_" + std::string(language.type) + ".ini"))
                found.push_back(language);
        return found;
    }();
    return packaged;
}

constexpr const char* sections[] = {"0", "1"};

float heightOf(const std::string& section)
{
    if (section == "0")
        return SettingsSection::heightFor(SettingsSection::pictures.lastLine(languages().size()));
    const int last = SettingsSection::switches.lastLine(LanguageTranslationCell::getLanguages().size());
    // Has to agree with the growth in showTranslations. A last line of 3 adds three heights of a
    // switch, while 0 or 1 fits into the usual height.
    return SettingsSection::usualHeight +
           (last > 1 ? static_cast<float>(last) * SettingsSection::switches.height : 0);
}
} // namespace

LanguageSettingView* LanguageSettingView::create()
{
    return createWith<LanguageSettingView>(&LanguageSettingView::init);
}

std::string LanguageSettingView::getLanguageIconByType(const std::string& code)
{
    const auto found = std::ranges::find(languages(), code, &Language::type);
    // A language from the table above whose text file is not packaged counts as unknown too.
    return found == languages().end() ? "" : found->icon;
}

bool LanguageSettingView::init()
{
    if (!load("LanguageSettingView", "102910"))
        return false;
    useSheets(this, {200});
    m_tableView = ListView::in(
        m_listContainer, sectionSize(360), [] { return std::size(sections); },
        [this](int i)
        {
            auto* section = m_tableView->cell<LanguageSettingAndTranslationCell>(sections[i]);
            fitSection(section);
            return section;
        });
    m_tableView->setCellSizes([](int i) { return sectionSize(heightOf(sections[i])); });
    m_tableView->setTouchPriority(1);
    m_tableView->reloadData();
    return true;
}

// The sections

LanguageSettingAndTranslationCell* LanguageSettingAndTranslationCell::create(const std::string& key)
{
    return createWith<LanguageSettingAndTranslationCell>(&LanguageSettingAndTranslationCell::init, key);
}

bool LanguageSettingAndTranslationCell::init(const std::string& key)
{
    load();
    setData(key);
    return true;
}

void LanguageSettingAndTranslationCell::setData(const std::string& key)
{
    // Any key other than "0" gives the translations.
    if (key == "0")
        showLanguages();
    else
        showTranslations();
}

void LanguageSettingAndTranslationCell::showLanguages()
{
    beginPictures(localText("102910"));
    // The index counts the packaged languages and not the known ones: without the German texts,
    // "2" is Spanish.
    for (size_t i = 0; i < languages().size(); ++i)
        addToGrid(LanguageSettingCell::create(std::to_string(i)), pictures);
    if (const int last = pictures.lastLine(languages().size()); last > 1)
        fitPictures(last);
}

void LanguageSettingAndTranslationCell::showTranslations()
{
    beginSwitches(localText("102911"), localText("102912"));
    const std::vector<ValueDict*> entries = LanguageTranslationCell::getLanguages();
    for (ValueDict* entry : entries)
        addToGrid(LanguageTranslationCell::create(entry), switches);
    const int last = switches.lastLine(entries.size());
    // The background grows by one line even when there is no switch, but the whole section moves
    // only from the second line on. With a last line of 3 both change by three heights; with 1
    // only the background does.
    const float growth = switches.height * static_cast<float>(std::max(last, 1));
    m_listBG->growBy(0, growth);
    if (last > 1)
        m_totalNode->moveBy(0, growth);
}

// A language

LanguageSettingCell* LanguageSettingCell::create(const std::string& index)
{
    return createWith<LanguageSettingCell>(&LanguageSettingCell::init, index);
}

bool LanguageSettingCell::init(const std::string& index)
{
    load("LanguageSettingCell", 2);
    setData(index);
    return true;
}

void LanguageSettingCell::setData(const std::string& index)
{
    // The index has to be a number below the count of packaged languages, as showLanguages makes
    // it.
    const Language& language = languages()[integerOf(index)];
    m_langType = language.type;
    m_langCode = language.code;
    show(std::string(language.icon) + ".png", language.name);
    setChosen(LocalController::shared()->getLanguageFileName() == m_langType);
}

void LanguageSettingCell::onTap()
{
    // The dialog names the language in the present one and is left with its confirming button,
    // which calls touchEvent. It also opens for the language in use.
    if (YesNoDialog* dialog = YesNoDialog::show(localText("113996", {localText(m_langCode)}),
                                                VoidCallback::create(this, &LanguageSettingCell::touchEvent)))
        dialog->hideNoButton();
}

void LanguageSettingCell::touchEvent()
{
    LocalController* tables = LocalController::shared();
    // Confirming the language in use saves nothing and doesn't log out.
    if (tables->getLanguageFileName() == m_langType)
        return;
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("preferred-language", m_langType);
    saved->setText("current-version-code", "");
    // Written out before the texts are set up again and the logout is sent, so the choice is
    // already stored by then.
    saved->flush();
    tables->setLang("");
    tables->init();
    (new LogoutCommand)->sendAndRelease();
    // Comes last, because the view that holds this cell is among the popups it removes.
    PopupViewController::getInstance()->removeAllPopupView();
}

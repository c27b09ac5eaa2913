/*
 * Checks that choosing another language starts the game again and leaves no text of the old one on
 * screen. SetUp gathers the wordings that exist in French alone, switches the game to French and
 * logs in; the test then walks through the settings to English and searches the screen for those
 * wordings.
 */
#include "controller/LocalController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralsPopupView.h"
#include "view/popup/settings/LanguageSettingView.h"
#include "view/popup/settings/SettingPopUpView.h"

#include <fstream>
#include <set>

namespace
{
/** The wordings of a language, as the app ships them. */
std::set<std::string> wordings(const std::string& language)
{
    const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "Resources/local";
    std::ifstream file(folder / ("text_" + language + ".ini"));
    std::set<std::string> texts;
    // Keeps what follows the first equals sign. A missing file yields an empty set, which SetUp
    // catches by its size check.
    for (std::string line; std::getline(file, line);)
        if (const size_t sign = line.find('='); sign != std::string::npos)
            texts.insert(line.substr(sign + 1));
    return texts;
}

class LanguageChange : public Player
{
protected:
    void SetUp() override
    {
        Player::SetUp();
        french = wordings("fr");
        // A wording shared by both languages would be reported as French on an English screen.
        for (const std::string& text : wordings("en"))
            french.erase(text);
        // With an empty or tiny set the final check would pass without proving anything. A failure
        // here skips the test body, while TearDown still runs.
        ASSERT_GT(french.size(), 1000u);
        speak("fr");
        logInAgain();
    }
    void TearDown() override
    {
        speak("en");
        Player::TearDown();
    }
    // The preference has to be stored before init(), which puts the language into force.
    static void speak(const std::string& language)
    {
        UserDefaults::shared()->setText("preferred-language", language);
        LocalController::shared()->setLang("");
        LocalController::shared()->init();
    }
    // Joins the texts that it finds, one to a line, so that a failed check prints the very
    // wordings left behind.
    std::string frenchOnScreen() const
    {
        std::string shown;
        for (const std::string& text : textsShownIn(scene()))
            if (french.contains(text))
                shown += text + '\n';
        return shown;
    }

    std::set<std::string> french;
};
} // namespace

TEST_F(LanguageChange, StartsTheGameAgainAndLeavesNothingOfTheOldLanguage)
{
    EXPECT_NE(frenchOnScreen(), "");
    UIComponent::getInstance()->showRoleInfo();
    pass(2s);
    tap(top<GeneralsPopupView>(), "m_clickNode3");
    // Finds the row by its wording in the current language, so the order of the settings may
    // change.
    for (SettingCell* setting : findAll<SettingCell>(top<SettingPopUpView>()))
        if (shownTexts(setting).find(localText("102910")) != std::string::npos)
            touch(setting->getIcon());
    pass(1s);
    auto* panel = top<LanguageSettingView>();
    ASSERT_TRUE(panel);
    picture("language-french");
    // The first cell of the list is English, as the language file checked below confirms.
    touch(node(findIn<LanguageSettingCell>(panel), "m_iconBG"));
    pass(1s);
    tap(top<YesNoDialog>(), "m_btnOk");
    EXPECT_EQ(popups(), 0);
    await([] { return GlobalData::shared()->initFinished && city(); });
    // Leaves time for texts that appear after the city does.
    pass(4s);
    EXPECT_EQ(LocalController::shared()->getLanguageFileName(), "en");
    EXPECT_EQ(frenchOnScreen(), "");
    picture("language-changed");
}

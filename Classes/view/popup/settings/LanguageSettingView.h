#pragma once

#include "view/popup/settings/PictureChoiceCell.h"
#include "view/popup/settings/SettingsListView.h"
#include "view/popup/settings/SettingsSection.h"

#include <string>

/** The language of the texts and the translation of the chat. */
class LanguageSettingView : public SettingsListView
{
public:
    static LanguageSettingView* create();
    /** The flag's picture, without its extension; "" for an unknown language. */
    static std::string getLanguageIconByType(const std::string& code);

private:
    bool init() override;
};

/** One of the two sections: "0" are the languages of the texts, "1" those that the chat translates. */
class LanguageSettingAndTranslationCell : public SettingsSection
{
public:
    static LanguageSettingAndTranslationCell* create(const std::string& key);
    void setData(const std::string& key);

private:
    bool init(const std::string& key);
    void showLanguages();
    void showTranslations();
};

/** A language that the game can speak, by its place in the table. */
class LanguageSettingCell : public PictureChoiceCell
{
public:
    static LanguageSettingCell* create(const std::string& index);
    void setData(const std::string& index);
    /** The game starts over in this language. */
    void touchEvent();

private:
    bool init(const std::string& index);
    void onTap() override;

    std::string m_langType;
    std::string m_langCode;
};

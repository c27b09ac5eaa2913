#pragma once

#include "view/popup/settings/PictureChoiceCell.h"
#include "view/popup/settings/SettingsListView.h"
#include "view/popup/settings/SettingsSection.h"

#include <string>

/** Chooses the player's country. */
class FlagSettingView : public SettingsListView
{
public:
    /** A notice, once the player has confirmed a flag. */
    static constexpr const char* confirmed = "userUpdateFlag";

    static FlagSettingView* create();

private:
    bool init() override;
};

/** All flags; they are the row "0". */
class FlagSettingRow : public SettingsSection
{
public:
    static FlagSettingRow* create(const std::string& key);
    void setData(const std::string& key);

private:
    bool init(const std::string& key);
};

class FlagSettingCell : public PictureChoiceCell
{
public:
    static FlagSettingCell* create(const std::string& index);
    void setData(const std::string& index);
    /** The player shows this flag from now on. */
    void touchEvent();

private:
    bool init(const std::string& index);
    void onTap() override;

    int m_id = 0;
    std::string m_flagName;
};

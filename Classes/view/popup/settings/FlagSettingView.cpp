#include "view/popup/settings/FlagSettingView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

static int lastLine()
{
    return SettingsSection::pictures.lastLine(player().getFlagCount());
}

FlagSettingView* FlagSettingView::create()
{
    return createWith<FlagSettingView>(&FlagSettingView::init);
}

bool FlagSettingView::init()
{
    if (!load("FlagSettingView", "7000086"))
        return false;
    useSheets(this, {200});
    const float height = lastLine() > 1 ? SettingsSection::heightFor(lastLine()) : 190;
    m_tableView = ListView::in(
        m_listContainer, sectionSize(height), [] { return 1; },
        [this](int)
        {
            auto* row = m_tableView->cell<FlagSettingRow>("0");
            fitSection(row);
            return row;
        });
    m_tableView->setTouchPriority(1);
    m_tableView->reloadData();
    return true;
}

// The grid

FlagSettingRow* FlagSettingRow::create(const std::string& key)
{
    return createWith<FlagSettingRow>(&FlagSettingRow::init, key);
}

bool FlagSettingRow::init(const std::string& key)
{
    load();
    setData(key);
    return true;
}

void FlagSettingRow::setData(const std::string& key)
{
    beginPictures(localText("7000086"));
    if (key != "0")
        return;
    for (int i = 0; i < player().getFlagCount(); ++i)
        addToGrid(FlagSettingCell::create(std::to_string(i)), pictures);
    fitPictures(std::max(lastLine(), 1));
    if (lastLine() <= 1)
        m_totalNode->setPositionY(-50);
}

// A flag

FlagSettingCell* FlagSettingCell::create(const std::string& index)
{
    return createWith<FlagSettingCell>(&FlagSettingCell::init, index);
}

bool FlagSettingCell::init(const std::string& index)
{
    load("LanguageSettingCell", 2);
    setData(index);
    return true;
}

void FlagSettingCell::setData(const std::string& index)
{
    m_id = player().getFlagIdByIndex(wholeOf(index));
    m_flagName = player().getFlagNameById(m_id);
    show(player().getFlagIconById(m_id), m_flagName);
    setChosen(m_id == player().flag);
}

void FlagSettingCell::onTap()
{
    if (YesNoDialog* dialog = YesNoDialog::show(localText("7000087", {m_flagName}),
                                                VoidCallback::create(this, &FlagSettingCell::touchEvent)))
        dialog->hideNoButton();
}

void FlagSettingCell::touchEvent()
{
    if (m_id != player().flag)
    {
        (new FlagSettingCommand(m_id))->sendAndRelease();
        player().flag = m_id;
        if (WorldMapView* map = WorldMapView::instance())
            map->updateSelfFlag();
    }
    PopupViewController::getInstance()->goBackPopupView();
    post(FlagSettingView::confirmed);
}

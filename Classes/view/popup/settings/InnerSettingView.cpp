#include "view/popup/settings/InnerSettingView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cctype>

namespace
{
void save(const char* key, bool on)
{
    UserDefaults::shared()->setBool(key, on);
    UserDefaults::shared()->flush();
}

void turnMusic(bool on)
{
    save("isBGMusicOn", on);
    SoundController* sounds = SoundController::sharedSound();
    if (on)
        sounds->playBGMusic(std::string(sounds->getBG_NAME()));
    else
        sounds->stopAllMusic();
}

/** Some texts have no id. */
std::string wording(const char* text)
{
    return std::isdigit(static_cast<unsigned char>(*text)) ? localText(text) : text;
}
} // namespace

const InnerCell::Row InnerCell::rows[] = {
    {sound,
     "101341",
     "",
     {{[] { return UserDefaults::shared()->getBool("isEffectOn", true); },
       [](bool on) { save("isEffectOn", on); }, "101349", "101346"},
      {[] { return UserDefaults::shared()->getBool("isBGMusicOn", true); }, turnMusic, "101348", "101345"}}},
    {taskTips,
     "101344",
     "101342",
     {{[] { return UserDefaults::shared()->getBool("TASK_TIPS_ON", true); },
       [](bool on) { save("TASK_TIPS_ON", on); }, "101399", "101347"}}},
    {autoDownload,
     "自动下载设置",
     "是否关闭游戏安装包自动下载",
     {{[] { return UserDefaults::shared()->getText("isAutoDownloadOn", "1") == "1"; },
       [](bool on)
       {
           UserDefaults::shared()->setText("isAutoDownloadOn", on ? "1" : "0");
           UserDefaults::shared()->flush();
       },
       "您已经成功开启了自动下载", "您已经成功关闭了自动下载"}}},
    {colorblind, "113852", "113853", {{[] { return player().colorblind; }, nullptr, "113854", "113855"}}}};

InnerSettingView* InnerSettingView::create()
{
    return createWith<InnerSettingView>(&InnerSettingView::init);
}

bool InnerSettingView::init()
{
    loadSheets({1000});
    if (!load("LanguageSettingView", "101343"))
        return false;
    m_rows = {InnerCell::sound, InnerCell::taskTips, InnerCell::colorblind};
    if (GlobalData::shared()->publishChannel == "cn1")
        m_rows.push_back(InnerCell::autoDownload);
    m_tableView = ListView::in(
        m_listContainer, byScreen(Size(640, 200), Size(640, 400)), [this] { return m_rows.size(); },
        [this](int i) { return m_tableView->cell<InnerCell>(m_rows[i]); });
    m_tableView->setTouchPriority(1);
    m_tableView->reloadData();
    return true;
}

// A row

InnerCell* InnerCell::create(int kind)
{
    return createWith<InnerCell>(&InnerCell::init, kind);
}

bool InnerCell::init(int kind)
{
    loadLayout(this, "InnerSettingCell");
    setData(kind);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

void InnerCell::setData(int kind)
{
    m_row = std::ranges::find(rows, kind, &Row::kind);
    for (int i = 0; i < 2; ++i)
        if (m_row->settings[i].isOn)
            switchAt(i).isOn = m_row->settings[i].isOn();
    refreshView();
}

void InnerCell::refreshView()
{
    const bool hasTwo = m_row->kind == sound;
    m_TitleText->setString(wording(m_row->title));
    m_nodeType1->setVisible(hasTwo);
    m_nodeType2->setVisible(!hasTwo);
    if (!hasTwo)
    {
        m_2desText->setString(wording(m_row->description));
        draw(m_single);
        return;
    }
    for (const Switch& shown : m_switches)
    {
        draw(shown);
        shown.onPicture->setVisible(shown.isOn);
        shown.offPicture->setVisible(!shown.isOn);
    }
}

void InnerCell::draw(const Switch& shown)
{
    CCCommonUtils::setSpriteGray(shown.track, !shown.isOn);
    CCCommonUtils::setSpriteGray(shown.knob, !shown.isOn);
    shown.knob->setPositionX(shown.isOn ? 29 : -29);
}

bool InnerCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    auto& [effects, music] = m_switches;
    return bindMembers(this, target, name, node)
        .MEMBERS(m_TitleText, m_nodeType1)
        .as("m_soundOnSpr", effects.onPicture)
        .as("m_soundOffSpr", effects.offPicture)
        .as("m_11touchBtnBg", effects.track)
        .as("m_11touchBtn1", effects.knob)
        .as("m_musicOnSpr", music.onPicture)
        .as("m_musicOffSpr", music.offPicture)
        .as("m_12touchBtnBg", music.track)
        .as("m_12touchBtn1", music.knob)
        .MEMBERS(m_nodeType2, m_2desText)
        .as("m_2touchBtnBg", m_single.track)
        .as("m_2touchBtn1", m_single.knob);
}

bool InnerCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A second finger changes nothing while one rests on a switch. The dispatcher knows of each way it ends.
    const TouchHandler* handler = TouchDispatcher::shared()->findHandler(this);
    if ((handler && !handler->claimed.empty()) || !isTouchUnclipped(this, touch))
        return false;
    for (m_pressed = 0; m_pressed < 2 && m_row->settings[m_pressed].isOn; ++m_pressed)
        if (isTouchInside(switchAt(m_pressed).track, touch))
            return true;
    return false;
}

/** However the order has ended: it tells nobody. */
void InnerCell::showTruth(RefObject* /*result*/)
{
    setData(m_row->kind);
}

void InnerCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedY(touch) > 10 && movedY(touch) > movedX(touch)) // the finger has scrolled
        return;
    const Setting& setting = m_row->settings[m_pressed];
    bool& isOn = switchAt(m_pressed).isOn;
    isOn = !isOn;
    if (setting.turn)
        setting.turn(isOn);
    else
        request(this, new daltoncmd(isOn)).orElse(&InnerCell::showTruth).send();
    CCCommonUtils::flyHint("", "", wording(isOn ? setting.onHint : setting.offHint));
    refreshView();
}

#include "view/popup/settings/PushSettingView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "Net/command/SettingsCommands.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/PushSettingInfo.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int queues = 1;
constexpr int dropped = 9; // a kind that players no longer choose

struct Texts
{
    int type;
    const char* title;
    const char* description;
};
/** The kinds that are listed. */
constexpr Texts texts[] = {{queues, "105600", "105630"}, {2, "105601", "105631"}, {3, "105606", "105635"},
                           {5, "105602", "105632"},      {6, "105609", "105637"}, {7, "105604", "105633"},
                           {8, "105605", "105634"}};
} // namespace

// A row

PushCell* PushCell::create(int type)
{
    return createWith<PushCell>(&PushCell::init, type);
}

bool PushCell::init(int type)
{
    useSheets(this, {502});
    loadLayout(this, "PushCell");
    setData(type);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

void PushCell::setData(int type)
{
    m_type = type;
    const auto& settings = GlobalData::shared()->pushSettings;
    const auto found =
        std::ranges::find_if(settings, [type](const auto& info) { return info->type == type; });
    m_info = found == settings.end() ? nullptr : found->getObject();
    refreshView();
}

void PushCell::refreshView()
{
    const bool isOn = m_info && m_info->status != 0;
    CCCommonUtils::setSpriteGray(m_touchBtnBg, !isOn);
    CCCommonUtils::setSpriteGray(m_touchBtn1, !isOn);
    m_touchBtn1->setPositionX(isOn ? 29 : -29);
    const auto* row = std::ranges::find(texts, m_type, &Texts::type);
    const bool isKnown = row != std::end(texts);
    m_TitleText->setString(isKnown ? localText(row->title) : "");
    m_desText->setString(isKnown ? localText(row->description) : "");
}

bool PushCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_TitleText, m_desText, m_touchBtnBg, m_touchBtn1, m_soundOnSpr, m_soundOffSpr);
}

bool PushCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchUnclipped(this, touch) &&
           (isTouchInside(m_touchBtnBg, touch) ||
            (m_soundOffSpr->isVisible() && isTouchInside(m_soundOffSpr, touch)) ||
            (m_soundOnSpr->isVisible() && isTouchInside(m_soundOnSpr, touch)));
}

void PushCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    const bool hasScrolled = movedY(touch) > 10 && movedY(touch) > movedX(touch);
    if (hasScrolled || !m_info || !change(touch))
        return;
    refreshView();
    request(this, new PushSettingCommand(m_type, m_info->status, m_info->audio)).then(&PushCell::onChanged);
    if (m_type == queues) // these notices come from the device
        QueueController::getInstance()->ResetNoticeParam(m_info->status, m_info->audio);
}

/** The line may have broken meanwhile, and brought the former setting back. */
void PushCell::onChanged(ValueDict* /*params*/)
{
    setData(m_type);
}

bool PushCell::change(Touch* touch)
{
    if (m_soundOffSpr->isVisible() && isTouchInside(m_soundOffSpr, touch) && m_info->status == 1)
        m_info->audio = 1;
    else if (m_soundOnSpr->isVisible() && isTouchInside(m_soundOnSpr, touch))
        m_info->audio = 0;
    else if (m_info->status == 0 || m_info->status == 1)
        m_info->audio = m_info->status = 1 - m_info->status;
    else
        return false;
    return true;
}

// The view

PushSettingView* PushSettingView::create()
{
    return createWith<PushSettingView>(&PushSettingView::init);
}

bool PushSettingView::init()
{
    loadSheets({1000});
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "LanguageSettingView");
    setTitleName(localText("101217"));
    m_table = ListView::in(
        m_listContainer, byScreen(Size(640, 200), Size(640, 380)), [this] { return m_types.size(); },
        [this](int i) { return m_table->cell<PushCell>(m_types[i]); });
    m_table->setTouchPriority(1);
    setDataList();
    observeOnStage(this, LogInData::renewed, &PushSettingView::onDataRenewed);
    return true;
}

/** There are new records, and an order that was lost has changed nothing. */
void PushSettingView::onDataRenewed(RefObject* /*nothing*/)
{
    m_table->reloadInPlace();
}

void PushSettingView::setDataList()
{
    m_types.clear();
    auto& settings = GlobalData::shared()->pushSettings;
    std::erase_if(settings, [](const auto& info) { return info->type == dropped; });
    for (const auto& info : settings)
        if (std::ranges::find(texts, info->type, &Texts::type) != std::end(texts) &&
            std::ranges::find(m_types, info->type) == m_types.end())
            m_types.push_back(info->type);
    m_table->reloadData();
}

bool PushSettingView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_listContainer);
}

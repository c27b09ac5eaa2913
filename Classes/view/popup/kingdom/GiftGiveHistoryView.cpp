/*
 * Shows the gifts the king has given, each as a sentence with its time. init sets up an empty list
 * and sends the request; getDataBack turns the records into finished texts and reloads. Row
 * heights follow the texts, which a separate label measures, so a longer sentence gets a taller
 * row.
 */
#include "view/popup/kingdom/GiftGiveHistoryView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/KingdomCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/NameAndPortrait.h"
#include "scene/world/FightInfoCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

// A line

KingsGiftHistoryCell* KingsGiftHistoryCell::create(const std::string& content, const std::string& time)
{
    return createWith<KingsGiftHistoryCell>(&KingsGiftHistoryCell::init, content, time);
}

bool KingsGiftHistoryCell::init(const std::string& content, const std::string& time)
{
    CCBLoadFile("FightInfoCellCCB", this, this);
    m_node2->setVisible(false);
    setData(content, time);
    return true;
}

bool KingsGiftHistoryCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_cellBg, m_node2, m_contentTxt, m_timeTxt);
}

void KingsGiftHistoryCell::setData(const std::string& content, const std::string& time)
{
    m_contentTxt->setString(content);
    m_timeTxt->setString(time);
    m_cellBg->setVisible(false);
}

// All of them

GiftGiveHistoryView* GiftGiveHistoryView::create()
{
    return createWith<GiftGiveHistoryView>(&GiftGiveHistoryView::init);
}

bool GiftGiveHistoryView::init()
{
    PopupBaseView::init();
    useSheets(this, {7, 208});
    setIsHDPanel(true);
    loadLayout(this, "WarBuildInfo");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    // Needed before the list asks for sizes, since the size callback writes each text into this
    // label.
    m_measure = createHistoryMeasure();
    m_table = ListView::in(
        m_listNode, {640, 60}, [this] { return m_entries.size(); },
        [this](int i) { return m_table->cell<KingsGiftHistoryCell>(m_entries[i].text, m_entries[i].time); });
    m_table->setCellSizes(
        [this](int i)
        {
            m_measure->setString(m_entries[i].text);
            // The content size leaves out the label's scale, so it is multiplied in. A text 52
            // high at a scale of 0.5 takes 26, and with 20 for the margin the row is 46 high.
            const float text = m_measure->getContentSize().height * m_measure->getOriginScaleY();
            return Size(640, std::trunc(text + 20));
        });
    m_table->setTouchPriority(1);
    m_titleText->setString(localText("110122"));
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            if (!isTouchInside(m_listNode, touch))
                closeSelf();
        });
    // The borrowed layout has an info part and a history part with a button for each. Only the
    // history is used here, so the info part and both buttons are hidden.
    m_infoNode->setVisible(false);
    m_historyNode->setVisible(true);
    m_historyBtn->setVisible(false);
    m_infoBtn->setVisible(false);
    request(this, new GetKingsGiftHistoryCommand).then(&GiftGiveHistoryView::getDataBack);
    return true;
}

bool GiftGiveHistoryView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_titleText, m_infoNode, m_historyNode, m_historyBtn, m_infoBtn);
}

void GiftGiveHistoryView::getDataBack(ValueDict* reply)
{
    // The reply names the king once for the whole list, not in each record, so his name is put
    // together before the loop.
    const std::string king = nameWithAlliance(reply->getText("kingAbbr"), reply->getText("kingName"));
    m_entries.clear();
    for (const ValueDict* gift : reply->records("list"))
    {
        const std::string receiver = nameWithAlliance(gift->getText("abbr"), gift->getText("toUserName"));
        // The sentence is finished here because the row and the size callback must both see the
        // same text; otherwise the height would not fit.
        m_entries.push_back({textWithNames("110126", {king, receiver, localText(gift->getText("pDialogId"))}),
                             CCCommonUtils::timeStampToDHM(gift->getInt("sendTime"))});
    }
    // Without this the list would stay as empty as init left it, as nothing else tells it of the
    // new entries.
    m_table->reloadData();
}

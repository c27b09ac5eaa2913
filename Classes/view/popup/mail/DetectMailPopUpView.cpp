/*
 * Lays out a scout report, or the warning that the player was scouted, as one column of sections.
 * m_layoutY is the shared cursor: it falls as sections are placed, so each add function goes on
 * where the one before ended, and their order in refreshView is the order on the page. Most
 * sections are skipped if the report lacks their data. A section's height is settled before it is
 * placed, or else the cursor is corrected by hand afterwards. Taps on the target's head come in
 * through tapSection, and createShare turns the report into a chat command.
 */
#include "view/popup/mail/DetectMailPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/node/Layer.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/popup/mail/DetectCells.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/mail/ReportSectionCells.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr Color3B titleColor{255, 192, 0};
constexpr int scoutReportPost = 5; // the kind of its line in the chat

int countOf(const ValueArray* list)
{
    return list ? list->count() : 0;
}

/** Of the rows of resources and of traps; a single one stands in the middle. */
int rowY(int row, int rows)
{
    // On a telephone row 0 stands at 40, row 1 at 85 and row 2 at 130, counted upwards, so the
    // first entry is the lowest.
    return byScreen(1, 2) * (rows == 1 ? 60 : row * 45 + 40);
}

/** Of tiles in two columns, on a telephone. */
int tileX(int tile, int tiles)
{
    // Even tiles go to the left column, odd ones to the right; a single tile stands between the
    // two.
    return tiles == 1 ? 262 : tile % 2 == 0 ? 151 : 384;
}

MailItemCell* createTile(RefObject* entry, bool takesTouches)
{
    const std::string id = CCCommonUtils::castDict(entry)->getText("id");
    // An empty id is what tells MailItemCell to take no touches.
    return MailItemCell::create(CCCommonUtils::getNameById(id), CCCommonUtils::getIcon(id),
                                takesTouches ? id : "");
}

/** The allies' troops in all; the last entry says whether that is an estimate. */
ValueDict* sumOfReinforcements(const ValueArray* armies)
{
    long long total = 0;
    bool isApproximate = false;
    // Each entry is itself an array, the troops of one ally. One ally with 300 and another with
    // 200 and 100 give the total "600", stored as text.
    for (RefObject* army : *armies)
    {
        for (const ValueDict* troop : recordsOf(dynamic_cast<ValueArray*>(army)))
        {
            total += troop->getInt("count");
            isApproximate = troop->getBool("about");
        }
    }
    ValueDict* sum = ValueDict::create();
    sum->set("about", isApproximate ? "1" : "0");
    sum->set("total", std::to_string(total));
    return sum;
}
} // namespace

DetectMailPopUpView* DetectMailPopUpView::create(MailInfo* mail)
{
    return createWith<DetectMailPopUpView>(&DetectMailPopUpView::init, mail);
}

bool DetectMailPopUpView::init(MailInfo* mail)
{
    // If the reader cannot be set up, creation fails here, before the frame is laid out or a
    // report is fetched.
    if (!initReader(mail, "DetectViewCCB"))
        return false;
    useSheets(this, {105, 204});
    layOutFrame();
    showOrFetch();
    return true;
}

bool DetectMailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class is asked first; names that it does not take are tried here.
    return ReportReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_mailTitle, m_toplTitle);
}

void DetectMailPopUpView::onEnter()
{
    ReportReader::onEnter();
    m_toplTitle->setString(plainLine(m_mail->fromName));
    m_toplTitle->setColor(titleColor);
}

ValueDict* DetectMailPopUpView::report() const
{
    return CCCommonUtils::castDict(m_mail->detectReport);
}

void DetectMailPopUpView::refreshView()
{
    const bool isWarning = m_mail->type == MailType::scouted;
    if (m_mail->isFromChat)
        hideSaveAndDelete();
    // Sharing needs an alliance. Reports that came from the chat themselves, and warnings, are not
    // offered for it.
    m_shareBtn->setVisible(player().isInAlliance() && !m_mail->isFromChat && !isWarning);
    m_mailTitle->setString(isWarning ? plainLine(m_mail->title) : localText("105527"));
    m_mailTitle->setColor(isWarning ? Color3B{221, 0, 0} : titleColor);
    if (isWarning)
    {
        placeSection(DetectedByPlayerCell::create(m_mail), byScreen(140, 1049));
    }
    else
    {
        addPlayerInfo();
        addResourceInfo();
        addCityDefence();
        addSelfHeroInfo();
        addAllianceHelpInfo();
        addFortInfo();
        addScienceInfo();
        addTalentInfo();
        addAbilityInfo();
        m_layoutY -= byScreen(20, 46);
    }
    // The cursor is negative by now. If the sections end at -1500, the body becomes 1503 high and
    // the content node is raised to 1500, which brings the lowest edge to 0.
    showBody(3 - m_layoutY);
    m_contentNode->setPositionY(-m_layoutY);
}

// The sections

void DetectMailPopUpView::place(DetectBgCell* section)
{
    // Takes the height as it is at this moment. Call setBgHeight before; a section that grows or
    // shrinks later needs the same change made to m_layoutY, or the next one overlaps it or leaves
    // a gap.
    placeSection(section, byScreen(10, 23) + section->getBgCellHeight());
}

void DetectMailPopUpView::resetCellBG(DetectBgCell* section)
{
    // The section gives up the room for its body and the cursor rises by as much, so the next
    // section closes up.
    m_layoutY += section->shrinkToTitle();
}

void DetectMailPopUpView::addPlayerInfo()
{
    ValueDict* user = report()->getDict("user");
    if (!user)
        return;
    Node* cell = DetectPlayerInfoCell::create(user, m_mail->pointType, m_mail);
    placeSection(cell, static_cast<int>(cell->getContentSize().height));
}

void DetectMailPopUpView::addResourceInfo()
{
    ValueDict* resources = report()->getDict("resource");
    if (!resources)
        return;
    const std::vector<ValueDict*> entries =
        recordsOf(RewardController::getInstance()->getRewardArr(resources));
    const int rows = static_cast<int>(entries.size());
    DetectBgCell* section = DetectBgCell::create("");
    // Two rows fit without growing. Five rows add 3 * 45 = 135 on a telephone.
    if (rows > 2)
        section->setBgHeight(section->getBgCellHeight() + (rows - 2) * byScreen(45, 90) + byScreen(0, 50));
    place(section);
    section->setTitle(localText("114126"), "", localText("114127"));
    for (int i = 0; i < rows; ++i)
    {
        Node* row =
            DetectRewardPreviewCell::create(entries[i]->getInt("type"), entries[i]->getInt("notCollect"), 0);
        row->setPosition(byScreen(60, 120), rowY(i, rows));
        section->m_bg->addChild(row);
        // Held by the right edge, so that amounts of different length end in one line.
        addReportLabel(section->m_bg, CC_CMDITOA(entries[i]->getInt("value")) + " +", byScreen(22, 44),
                       {1, 0.5f}, row->getPosition() + Point(byScreen(330, 650), 0));
    }
    // Comes after place, because the cover copies the section's position.
    if (resources->getBool("isResourceShieldState"))
        coverResources(section, rows);
}

void DetectMailPopUpView::coverResources(const Node* section, int rows)
{
    // Three rows on a telephone give a height of 3 * 45 + 25 = 160.
    const Size size(byScreen(625, 1250), rows * byScreen(45, 90) + 25);
    // Black at about half opacity, so the rows still show through. It is a sibling of the section
    // and added later, hence drawn over it.
    LayerColor* cover = LayerColor::create({0, 0, 0, 127}, size.width, size.height);
    cover->setPosition(section->getPosition());
    m_contentNode->addChild(cover);
    CCLabelQJ* label = CCLabelQJ::create(localText("103766"));
    label->setDimensions(Size(byScreen(600, 1200), 0));
    label->setAlignment(HorizontalAlignment::center);
    label->setPosition(cover->getPosition() + Point(size.width / 2, size.height / 2));
    m_contentNode->addChild(label);
}

void DetectMailPopUpView::addCityDefence()
{
    const ValueDict* resources = report()->getDict("resource");
    // The city's defence is part of the resource entry, so a report without resources has no such
    // section either.
    if (!resources || !resources->has("cityDefValue"))
        return;
    DetectBgCell* section = DetectBgCell::create("");
    place(section);
    section->setNumTitle(localText("102206"), CC_CMDITOA(resources->getInt("cityDefValue")) + "/" +
                                                  CC_CMDITOA(resources->getInt("cityDefMax")));
    // The title holds both numbers and there is no body, so the room for one is given back.
    resetCellBG(section);
}

void DetectMailPopUpView::addSelfHeroInfo()
{
    // A fortress or a banner gets the section even if the report has no defence. Its total is then
    // marked as an estimate.
    const bool wasSeen = report()->has("defence");
    if (!wasSeen && m_mail->pointType != DetectPlayerInfoCell::fortress &&
        m_mail->pointType != DetectPlayerInfoCell::banner)
        return;
    const ValueDict* defence = report()->dict("defence");
    const int rows = countOf(defence->getArray("arms"));
    const int step = byScreen(110, 264);
    DetectBgCell* section = DetectBgCell::create("");
    section->setNumTitle(localText("105530"),
                         countText(defence->getInt("total"), !wasSeen || defence->getBool("about")));
    // Three rows on a telephone add 60 + 2 * 110 = 280. Without rows, max keeps a step from being
    // taken off; the section is cut down to its title once it is placed.
    section->setBgHeight(section->getBgCellHeight() + 60 + std::max(0, rows - 1) * step);
    place(section);
    if (rows == 0)
        resetCellBG(section);
    // The first troop is the lowest; on a telephone the rows stand at 40, 150 and 260.
    int y = 40;
    for (const ValueDict* troop : defence->records("arms"))
    {
        Node* row = DetectArmyCell::create(troop->getText("id"), troop->getInt("num"), true, false);
        row->setPosition(0, y);
        section->m_bg->addChild(row);
        y += step;
    }
}

void DetectMailPopUpView::addAllianceHelpInfo()
{
    ValueDict* content = report();
    const ValueArray* armies = content->getArray("rein_about_detail");
    // A sum that came with the report is kept. Otherwise the computed one is stored under the same
    // key, so the code below need not tell them apart.
    if (armies && !content->has("rein_about"))
        content->set("rein_about", sumOfReinforcements(armies));
    if (!content->has("rein_about"))
        return;
    const ValueDict* sum = content->dict("rein_about");
    DetectBgCell* section = DetectBgCell::create("");
    section->setNumTitle(localText("105531"), countText(sum->getInt("total"), sum->getBool("about")));
    place(section);

    const ValueArray* allies = content->getArray("rein_detail");
    if (countOf(allies) == 0)
    {
        resetCellBG(section);
        return;
    }
    // The blocks become children of the content node, not of the section, so the section must be
    // stretched behind them afterwards. This remembers where it ended.
    const int bottom = m_layoutY;
    for (int i = 0; i < allies->count(); ++i)
    {
        // Troops and allies are matched by index, so both arrays must have the same order.
        auto* troops = armies ? dynamic_cast<ValueArray*>(armies->get(i)) : nullptr;
        AllianceHelpCell* block = AllianceHelpCell::create(CCCommonUtils::castDict(allies->get(i)), troops);
        block->setPosition(byScreen(25, 50), m_layoutY + 90);
        m_contentNode->addChild(block);
        m_layoutY -= block->getH();
    }
    // The first block starts 90 above the section's old end, and 75 of that is given back here,
    // which leaves a margin of 15. With an end at -500 and two blocks of 105, the cursor goes to
    // -710 and back to -635. The last block ends at -620, and the section grows by 135.
    m_layoutY += 75;
    section->growDown(bottom - m_layoutY);
    section->addPaperToBody();
}

void DetectMailPopUpView::addFortInfo()
{
    const ValueDict* fort = report()->getDict("fort");
    if (!fort)
        return;
    const int rows = countOf(fort->getArray("forts"));
    const bool isApproximate = fort->getBool("about");
    DetectBgCell* section = DetectBgCell::create("");
    section->setNumTitle(localText("105529"), countText(fort->getInt("total"), isApproximate));
    // On a telephone two kinds of trap add 45 - 40 = 5 and three add 50; a single one fits as it
    // is.
    if (rows > 1)
        section->setBgHeight(section->getBgCellHeight() + (rows - 1) * byScreen(45, 90) - 40);
    place(section);
    if (rows == 0)
        resetCellBG(section);
    else
        section->addPaperToBody();
    int i = 0;
    for (const ValueDict* trap : fort->records("forts"))
    {
        // The flag belongs to the whole list, so it marks the total and each trap's number alike.
        Node* row = OccupyLossPreviewCell::create(CCCommonUtils::getNameById(trap->getText("id")),
                                                  trap->getInt("num"), isApproximate);
        row->setPosition(byScreen(60, 144), rowY(i++, rows));
        section->m_bg->addChild(row);
    }
}

void DetectMailPopUpView::addScienceInfo()
{
    const ValueArray* sciences = report()->getArray("science");
    const int tiles = countOf(sciences);
    if (tiles == 0)
        return;
    const int step = byScreen(145, 290);
    DetectBgCell* section = DetectBgCell::create(localText("105533"));
    place(section);
    for (int i = 0; i < tiles; ++i)
    {
        Node* tile = createTile(sciences->get(i), false);
        // Integer division pairs the tiles: 0 and 1 stand at height 0, 2 and 3 one step above
        // them.
        tile->setPosition(tileX(i, tiles) * byScreen(1, 2), i / 2 * step);
        section->m_bg->addChild(tile);
    }
    // Three tiles need two rows, on a telephone 2 * 145 - 75 = 215. The section is already placed,
    // so the cursor has to be lowered by the same amount.
    const int extra = (tiles + 1) / 2 * step - 75;
    section->growDown(extra);
    m_layoutY -= extra;
}

void DetectMailPopUpView::addTalentInfo()
{
    const ValueArray* talents = report()->getArray("talent");
    if (countOf(talents) == 0)
        return;
    const int top = m_layoutY;
    constexpr float width = 640; // of a telephone
    for (int i = 0; i < talents->count(); ++i)
    {
        const bool isLeft = i % 2 == 0;
        // On a telephone this gives 110 for the left column and 430 for the right.
        int x = static_cast<int>(width * (isLeft ? 1 : 3) / 4 - 50);
        if (isHD())
            x = static_cast<int>(x * 2.4);
        Node* tile = DetectSiceneInfoCell::create(CCCommonUtils::castDict(talents->get(i)));
        tile->setAnchorPoint({0.5f, 1});
        // A left tile opens a new row and lowers the cursor; a right one adds 0 and shares that
        // row. Five talents thus take three rows, 345 on a telephone.
        placeSection(tile, isLeft ? byScreen(115, 276) : 0, x);
    }
    // Made last, when the cursor tells how far down the tiles reach. The order -1 puts it behind
    // them.
    NineSprite* ground = CCLoadSprite::createScale9Sprite("rect_1.png");
    ground->setAnchorPoint({0, 1});
    ground->setPosition(30, top);
    ground->setContentSize(Size(byScreen(580, 1392), top - m_layoutY + 5));
    m_contentNode->addChild(ground, -1);
    m_layoutY -= 30;
}

void DetectMailPopUpView::addAbilityInfo()
{
    const ValueArray* abilities = report()->getArray("ability");
    const int tiles = countOf(abilities);
    if (tiles == 0)
        return;
    DetectBgCell* section = DetectBgCell::create(localText("105533"));
    placeSection(section, 10 + section->getBgCellHeight());
    const int rows = (tiles + 1) / 2;
    for (int i = 0; i < tiles; ++i)
    {
        Node* tile = createTile(abilities->get(i), true);
        // Rows count from the top here, unlike in addScienceInfo: of three tiles, 0 and 1 stand
        // one step up and 2 stands at the bottom.
        tile->setPosition(tileX(i, tiles) * (tiles > 2 ? 1 : byScreen(1, 2)),
                          (rows - 1 - i / 2) * byScreen(145, 290));
        section->m_bg->addChild(tile);
    }
    // Read before growDown, while the section still has the height of a single row.
    const int step = section->getBgCellHeight() - 2;
    section->growDown(step * rows - 62);
    m_layoutY -= step * rows;
}

// Handlers

bool DetectMailPopUpView::tapSection(Node* section, Touch* touch)
{
    auto* head = dynamic_cast<DetectPlayerInfoCell*>(section);
    // Other sections decline the tap. Over the head the answer is true even if cellTouch finds the
    // finger outside the area that reacts.
    if (!head || !isTouchInside(head, touch))
        return false;
    head->cellTouch(touch);
    return true;
}

CommandBase* DetectMailPopUpView::createShare()
{
    constexpr const char* textId = "115297";
    std::string message = localText(textId);
    // Stays empty if the report has no user; the message is then the text without a name.
    // Otherwise the same name goes into both the finished message and the arguments that accompany
    // the text id.
    ValueArray* arguments = ValueArray::create();
    if (const ValueDict* user = report()->getDict("user"))
    {
        const std::string name = plainLine(nameWithAlliance(user->getText("abbr"), user->getText("name")));
        message = textWithNames(textId, {name});
        arguments->add(name);
    }
    auto* command = new CountryChatCommand("al.msg", message, scoutReportPost, "", textId, arguments);
    // Ties the chat line to this mail. The command is built here but not sent.
    command->putParam("reportUid", m_mail->uid);
    return command;
}

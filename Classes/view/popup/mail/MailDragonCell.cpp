/*
 * Fills one report row from a mail: a title and sentence chosen by opType, a head picture, and
 * either a grid of rewards or a single signed amount. setData drives it all. It first takes the
 * picture name from the mail, then showAction sets the texts and, for opType 3, lets showDragon
 * replace that name in m_picture, so the head is drawn only afterwards. The labels and nodes are
 * bound while the layout loads, so load has to come before setData.
 */
#include "view/popup/mail/MailDragonCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ResourcePicture.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "model/MailInfo.h"
#include "view/popup/mail/DetectArmyCell.h"
#include "view/popup/mail/MonsterReportCells.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/RewardGrid.h"

namespace
{
enum Action
{
    first = 1,
    second = 2,
    ownDragon = 3
};
} // namespace

MailDragonCell* MailDragonCell::create(MailInfo* mail)
{
    return createWith<MailDragonCell>(&MailDragonCell::init, mail);
}

bool MailDragonCell::init(MailInfo* mail)
{
    load("MailMonster2Cell");
    m_isLink = false;
    setData(mail);
    return true;
}

bool MailDragonCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base row gets the first try at each name. m_posTxt and m_underlineSpr, which showAction
    // hides, are inherited and not bound here.
    return TileReportCell::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleText, m_rewardTitleText, m_nameText, m_totalNode, m_headNode, m_rewardNode,
                        m_rewardBG, m_armInfoNode);
}

void MailDragonCell::setData(MailInfo* mail)
{
    m_picture = plainLine(mail->pic);
    showAction(*mail);
    showTime(mail->createTime);
    showTile(mail->pointId);

    showReportHead(m_headNode, m_picture + ".png");
    m_rewardNode->removeAllChildren();
    // Starts as the rows that the reward would need, 0 without one, and is replaced by what fill
    // returns. A single row fits the layout as it is; from 2 on the nodes have to make room.
    int rows = RewardGrid::rowsOf(mail->reward ? mail->reward->count() : 0);
    if (mail->reward && !mail->add)
        rows = reportRewardGrid().fill(m_rewardNode, mail->reward);
    else if (wholeOf(mail->num) != 0)
        showAmount(*mail);
    if (rows > 1)
        makeRoomForRewards(rows, m_rewardBG, m_totalNode, m_armInfoNode);
}

void MailDragonCell::showAction(const MailInfo& mail)
{
    const auto show = [this](const char* title, const std::string& sentence)
    {
        m_titleText->setString(localText(title));
        m_rewardTitleText->setString(sentence);
    };
    // Returns before m_nameText is written, and hides the position with its underline.
    if (mail.opType == ownDragon)
    {
        show("180086", localText("180087", {std::to_string(mail.dragonLevel), showDragon(mail)}));
        m_posTxt->setVisible(false);
        m_underlineSpr->setVisible(false);
        return;
    }
    const std::string name = plainLine(mail.fromName, 30);
    // For opType 1 a num of 0 picks the sentence that has the name inserted; any other num picks
    // one without it.
    const bool isNothing = wholeOf(mail.num) == 0;
    if (mail.opType == first && mail.add)
        show("180076", isNothing ? textWithNames("180078", {name}) : localText("180077"));
    else if (mail.opType == first)
        show("180079", isNothing ? textWithNames("180081", {name}) : localText("180080"));
    else if (mail.opType == second && mail.add)
        show("180085", localText("180084"));
    else if (mail.opType == second)
        show("180082", localText("180083"));
    else
        return;
    m_nameText->setString(name);
}

std::string MailDragonCell::showDragon(const MailInfo& mail)
{
    const std::string shape = CCCommonUtils::getPropById("exp_" + std::to_string(mail.dragonLevel), "shape");
    // Counts from 1: with portraits "a|b|c" a shape of 2 gives b. An empty shape counts as 1, and
    // a number outside the list leaves m_picture empty.
    const size_t look = shape.empty() ? 1 : wholeOf(shape);
    const ValueDict* kind = rowOf("dragon_" + mail.itemId);
    const auto portraits = CCCommonUtils::splitString(kind->getText("portrait"), "|");
    m_picture = look >= 1 && look <= portraits.size() ? portraits[look - 1] : "";
    return localText(kind->getText("name"));
}

void MailDragonCell::showAmount(const MailInfo& mail)
{
    const RewardGrid grid = reportRewardGrid();
    // Where the first of several rewards would stand
    const float x = mail.reward ? grid.firstX(mail.reward->count()) : 70 - grid.step / 2;
    const auto add = [&](const std::string& frame, int size, float y)
    {
        Sprite* sprite = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame), size);
        sprite->setPosition(x, y);
        m_rewardNode->addChild(sprite);
    };
    const auto write = [&](const std::string& text, const Color3B& color, float y)
    {
        CCLabelQJ* label = addReportLabel(m_rewardNode, text, byScreen(21, 42), {0.5f, 0.5f}, {x, y});
        // Evens out the doubled font size: 42 at half scale looks as large as 21 at full scale.
        label->setScale(1.0f / byScreen(1, 2));
        label->setColor(color);
    };

    if (mail.dragonType == "soldiers")
    {
        // All three share x and lie on top of each other, so the frame goes in first and the
        // numeral last. A level of 0 gives Roman_1.png.
        add("com1001_shangbingkuang.png", 117, grid.iconY);
        add(CCCommonUtils::getPropById(mail.armyId, "icon") + "_small.png", 60, grid.iconY);
        add(CCCommonUtils::format("Roman_%d.png", DetectArmyCell::levelOf(mail.armyId) + 1), 90,
            grid.iconY - 40);
        write(CCCommonUtils::getNameById(mail.armyId), grid.nameColor, grid.nameY);
    }
    else
    {
        add("tool_1.png", 96, grid.iconY);
        add("icon_kuang.png", 102, grid.iconY);
        // For "resource" the kind stands in rType; any other dragonType is looked up itself.
        // Without a picture the frame stays empty.
        const std::string picture =
            resourcePicture(mail.dragonType == "resource" ? mail.rType : mail.dragonType);
        if (!picture.empty())
            add(picture, 96, grid.iconY);
    }
    // Only opType 1 with add prints num as text; the other cases print numDec, so 250 without add
    // reads -250.
    const bool isAsSent = mail.opType == first && mail.add;
    write((mail.add ? "+" : "-") + (isAsSent ? plainLine(mail.num, 20) : std::to_string(mail.numDec)),
          grid.amountColor, grid.amountY);
}

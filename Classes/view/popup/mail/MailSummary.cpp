/*
 * Draws the short form of a mail for its row and chooses the picture beside it. showMailSummary()
 * first lets showRow() try the kinds that are told by icons and figures; for the rest describe()
 * picks a sender and a text, which a Summary draws into the holder. The sender is not drawn but
 * returned, and an empty one tells the caller to keep what it has. showMailPicture() works on its
 * own holder and takes the file from pictureOf(). In both, MailPlace decides between the wording,
 * sizes and pictures of the box and those of a folder.
 */
#include "view/popup/mail/MailSummary.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/Utf8Utils.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/base/BoxedValue.h"
#include "engine/text/SystemLabel.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/BattleSummary.h"
#include "view/popup/mail/DetectCells.h"
#include "view/popup/mail/ReportParts.h"

#include <algorithm>
#include <cmath>

namespace
{
// The kinds of tile for which reports have their own words
constexpr int throne = 10;
constexpr int trebuchet = 12;
constexpr int fortress = DetectPlayerInfoCell::fortress;
constexpr int banner = DetectPlayerInfoCell::banner;

constexpr int lineLetters = 40;
constexpr int longestText = 300; // letters; two lines show far fewer

struct Lines
{
    std::string sender; // empty: it stays
    // If empty, showMailSummary() draws the mail's title instead.
    std::string text;
};

// Texts

const char* battleSender(const MailInfo& mail, bool isWon)
{
    struct Row
    {
        int battleType;
        int pointType; // 0: any other
        const char* attackWon;
        const char* attackLost;
        const char* defenceWon;
        const char* defenceLost;
    };
    // The first match wins, so the city row with 0, which fits any tile, must stay below the
    // throne and the trebuchet. A lost defence of a city battle with pointType 12 gives "105707",
    // with pointType 5 "105580". Territory has no such row: on other tiles the search ends with an
    // empty sender.
    static constexpr Row rows[] = {
        {BattleKind::city, throne, "105700", "105701", "105702", "105703"},
        {BattleKind::city, trebuchet, "105704", "105705", "105706", "105707"},
        {BattleKind::city, 0, "105578", "105582", "105579", "105580"},
        {BattleKind::territory, fortress, "115337", "115338", "115339", "115340"},
        {BattleKind::territory, banner, "115540", "115541", "115542", "115543"},
    };
    for (const Row& row : rows)
    {
        if (row.battleType != mail.battleType || (row.pointType != 0 && row.pointType != mail.pointType))
            continue;
        if (mail.isPlayerAttacking())
            return isWon ? row.attackWon : row.attackLost;
        return isWon ? row.defenceWon : row.defenceLost;
    }
    return "";
}

// Changes the mail: a battle whose content is there gets its title rebuilt and stored. That title
// is the text when there is no outcome or the battle type is 2 or 4; otherwise the outcome is, cut
// to lineLetters.
Lines describeBattle(MailInfo* mail, MailPlace place)
{
    // Without its content a battle keeps the title with which it came.
    if (mail->atkUser)
        mail->title = battleTitle(*mail);
    const std::string title = plainLine(mail->title, longestText);
    const std::string outcome = battleOutcome(*mail, place != MailPlace::box);
    const bool isToldByTitle = mail->battleType == 2 || mail->battleType == 4; // whatever the notice says
    if (outcome.empty() || isToldByTitle)
        return {"", title};

    const std::string text = shortened(outcome, lineLetters);
    const bool isWon = isBattleWon(*mail);
    // Here the outcome stands alone and the row keeps the sender it has.
    if (mail->battleType == BattleKind::city && !isWon && !mail->atkGen)
        return {"", text};
    if (mail->battleType != BattleKind::city && mail->battleType != BattleKind::territory)
        return {localText("133053"), text};
    const char* sender = battleSender(*mail, isWon);
    return {*sender ? localText(sender) : "", text};
}

Lines describeOccupation(const MailInfo* mail)
{
    if (mail->pointType == throne)
        return {localText("105710"), localText("105712")};
    if (mail->pointType == trebuchet)
        return {localText("105711"), localText("105713")};
    const Point tile = reportTile(mail, mail->occupyPointId);
    // Made whole first, because std::to_string() would write a float 512 as "512.000000".
    const std::string x = std::to_string(static_cast<int>(tile.x));
    const std::string y = std::to_string(static_cast<int>(tile.y));
    if (mail->isTreasureMap)
        return {localText("111504"), localText("111506", {"", x, y})};
    return {localText("105537"), localText("105538", {"", x, y})};
}

// With the alliance "ABC" and the name "Kai" this gives "(ABC)Kai". Only when noDef is 1 and the
// name is empty does the tile speak instead: a fortress with its count, or 1 if none is given, a
// banner with a fixed text, and any other tile with the prefix alone.
std::string scoutedName(const ValueDict* user, int pointType)
{
    const std::string abbr = user->getText("abbr");
    const std::string prefix = abbr.empty() ? "" : "(" + abbr + ")";
    if (user->getInt("noDef") != 1 || !user->getText("name").empty())
        return prefix + user->getText("name");
    if (pointType == fortress)
        return prefix + localText("115312", {std::to_string(user->has("count") ? user->getInt("count") : 1)});
    return prefix + (pointType == banner ? localText("115534") : "");
}

Lines describeScouting(const MailInfo* mail, MailPlace place)
{
    // A failed scouting has no player to name, so the mail's own words serve; only the sender
    // differs by place.
    if (mail->pointType == MailInfo::scoutingFailed)
        return {place == MailPlace::box ? mail->title : mail->fromName, mail->contents};
    // Stands for every tile that the table below doesn't list.
    const char* sender = "105527";
    for (const auto& [pointType, textId] :
         {std::pair{throne, "105708"}, {trebuchet, "105709"}, {fortress, "115356"}, {banner, "115539"}})
        if (pointType == mail->pointType)
            sender = textId;
    const ValueDict* user = CCCommonUtils::castDict(mail->detectReport)->getDict("user");
    const std::string text =
        user ? textWithNames("114101", {plainLine(scoutedName(user, mail->pointType))}) : mail->summary;
    return {localText(sender), shortened(text, lineLetters)};
}

Lines describeHeldZone(const MailInfo* mail, MailPlace place)
{
    const ValueDict* zone = mail->holdInfo;
    // Only a "hold" that is present and not "true" means lost. Without the entry the box speaks of
    // a zone that is held, while a folder gets empty lines and so shows the title.
    const bool isLost = zone->has("hold") && zone->getText("hold") != "true";
    if (place == MailPlace::box)
        return {localText("105537"), localText(isLost ? "105791" : "105788")};
    if (!zone->has("hold"))
        return {};
    const std::string x = zone->has("x") ? zone->getText("x") : "0";
    const std::string y = zone->has("y") ? zone->getText("y") : "0";
    const std::string alliance = plainLine(zone->getText("allianceName"));
    // The two texts take their arguments in different orders: here the place comes before the
    // alliance, below it comes after.
    if (isLost)
        return {localText("105791"),
                textWithNames("105793", {x, y, alliance, plainLine(zone->getText("name"))})};
    return {localText("105788"), textWithNames("105789", {alliance, x, y})};
}

// If several attackers are marked as leader, the last one counts; if none is, the name stays
// empty.
std::string bossAttackLeader(const MailInfo* mail)
{
    std::string name;
    for (const ValueDict* attacker : CCCommonUtils::castDict(mail->worldBossInfo)->records("attList"))
        if (attacker->getInt("leader") == 1)
            name = attacker->getText("name");
    return plainLine(name);
}

const char* dragonActionSender(int operation)
{
    // The empty first entry lets the operation serve as index, so 3 gives "180086". Anything
    // outside 1 to 3 must be turned away before the array is read.
    constexpr const char* textIds[] = {"", "180049", "180050", "180086"};
    return operation >= 1 && operation <= 3 ? textIds[operation] : "";
}

/** An empty text leaves the title. */
Lines describeInFolder(const MailInfo* mail)
{
    switch (mail->type)
    {
    case MailType::worldBoss:
        return {"", textWithNames("137450", {bossAttackLeader(mail)})};
    case MailType::dragonAction:
        if (const char* sender = dragonActionSender(mail->opType); *sender)
            return {localText(sender), ""};
        return {};
    default:
        return {};
    }
}

// Where a kind gives only a sender, the empty text makes the title appear beside it.
Lines describeInBox(const MailInfo* mail)
{
    switch (mail->type)
    {
    case MailType::allianceKickOut:
        return {localText("103783"), ""};
    case MailType::applicationRefused:
        return {localText("115464"), ""};
    case MailType::gift:
        return {nameWithAlliance(mail->alliance, mail->fromName), mail->contents};
    case MailType::textWithArguments:
        return {mail->fromName, mail->title};
    case MailType::worldBoss:
        return {"", mail->contents};
    case MailType::clearedFog:
        return {localText("10005037"), localText("10005036")};
    default:
        return {};
    }
}

// Kinds handled here are worded for both places or look at the place themselves. Only what is left
// goes on to describeInBox() or describeInFolder(), so a case added there for one of these kinds
// would not be reached.
Lines describe(MailInfo* mail, MailPlace place)
{
    switch (mail->type)
    {
    case MailType::battleReport:
        return describeBattle(mail, place);
    case MailType::scoutReport:
        return describeScouting(mail, place);
    case MailType::scouted:
        return {mail->title, mail->contents};
    case MailType::occupation:
        return describeOccupation(mail);
    case MailType::heldZone:
        return describeHeldZone(mail, place);
    // Reached only when showRow() found neither experience nor losses to draw.
    case MailType::exploration:
        return {localText("108675"), ""};
    default:
        return place == MailPlace::box ? describeInBox(mail) : describeInFolder(mail);
    }
}

// Lines and rows in the holder

class Summary
{
public:
    Summary(Node* holder, const Color3B& color, MailPlace place)
        : m_holder(holder), m_color(color), m_textWidth(place == MailPlace::box ? byScreen(380, 760) : 380),
          m_textTop(place == MailPlace::box ? 0 : 20),
          m_mostLines(place == MailPlace::box ? 2 : byScreen(2, 3)) // narrow ones on HD tablets
    {
    }

    /** As many lines as the row has room for, and nothing beyond. */
    void addText(const std::string& text)
    {
        const int lineHeight = byScreen(30, 60);
        // The width is fixed and the height left open, so that the label wraps and then tells how
        // high the whole text is.
        SystemLabel* label = addLabel(text, Size(m_textWidth, 0));
        label->setAnchorPoint({0, 1});
        label->setPositionY(m_textTop);
        const float height = label->getContentSize().height;
        const int mostHeight = m_mostLines * lineHeight;
        if (height <= mostHeight)
            return;
        // Cuts in proportion to the height and rounds the parts up, to stay on the short side. On
        // a telephone in the box the limit is 2 * 30 = 60: a text of 90 letters that stands 150
        // high makes 2.5, so 3 parts, and keeps 30 letters and the dots.
        const int parts = static_cast<int>(std::ceil(height / mostHeight));
        const int letters = Utf8Utils::strlen(text.c_str()) / parts;
        label->setString(CCCommonUtils::subStrByUtf8(text, 0, letters) + "...");
    }

    // The next things in the row
    void addWord(const std::string& text, int gap = 5)
    {
        Node* label = addLabel(text, {});
        label->setAnchorPoint({0, 0.5f});
        label->setPositionX(m_end);
        m_end += label->getContentSize().width + gap;
    }
    /** At the row's end. On HD tablets, whose letters are twice as large, it would lie on what is there. */
    void addOutcome(const std::string& text)
    {
        if (isHD())
            return addWord(text);
        Node* label = addLabel(text, {});
        label->setAnchorPoint({1, 0.5f});
        label->setPositionX(440);
    }
    void addReward(int type, int value)
    {
        const int largest = byScreen(40, 80);
        Sprite* icon = CCLoadSprite::createSprite(RewardController::getInstance()->getPicByType(type, value));
        CCCommonUtils::setSpriteMaxSize(icon, largest, true);
        // The icon is placed by its middle in a square that it may not fill. On a telephone the
        // first one lies at 20 and the next thing starts at 45, however narrow the picture is.
        icon->setPositionX(m_end + largest / 2.f);
        m_holder->addChild(icon);
        m_end += largest + 5;
    }
    void addRewardWithAmount(int type, int value)
    {
        addReward(type, value);
        addWord("+ " + CC_CMDITOA(value), 10);
    }
    /** Whether another reward of that amount finds its place. */
    bool hasRoomFor(int value) const
    {
        // Measures without drawing, and must agree with addRewardWithAmount(): 15 is the gap of 5
        // after the icon and of 10 after the amount. On a telephone with m_end at 300, an amount
        // 60 wide ends at 415 and fits; one 66 wide ends at 421 and doesn't.
        const float width = SystemLabel::measure("+ " + CC_CMDITOA(value), "", fontSize()).width;
        return m_end + byScreen(40, 80) + width + 15 <= 420;
    }

private:
    static float fontSize() { return byScreen(24, 48); }

    SystemLabel* addLabel(const std::string& text, const Size& size)
    {
        SystemLabel* label = SystemLabel::create(text, "", fontSize(), size, HorizontalAlignment::left,
                                                 VerticalAlignment::top);
        label->setColor(m_color);
        m_holder->addChild(label);
        return label;
    }

    Node* m_holder;
    Color3B m_color;
    int m_textWidth;
    float m_textTop;
    int m_mostLines;
    // Where the next thing in the row starts. addWord() and addReward() move it on; addText()
    // takes no notice of it.
    float m_end = 0;
};

// A folder shows the experience of the whole list, the box only the first monster and how that
// fight ended. In the box a list without a monster falls back to its title.
void showHunt(Summary& summary, const MailMonsterCellInfo& list, MailPlace place)
{
    if (place == MailPlace::folder)
    {
        summary.addWord("EXP +");
        summary.addWord(CC_CMDITOA(list.monsterExp));
        return;
    }
    const auto* newest =
        list.monsterList ? dynamic_cast<MailMonsterInfo*>(list.monsterList->first()) : nullptr;
    if (!newest)
        return summary.addText(plainLine(list.title, longestText));
    // Stays for every result that is not named below.
    const char* outcome = "105117";
    if (newest->resultKind == MailMonsterInfo::killedFirst)
        outcome = "103758";
    else if (newest->resultKind == MailMonsterInfo::monsterSurvived)
        outcome = "105118";
    else if (newest->resultKind == MailMonsterInfo::missed)
        outcome = "103786";
    summary.addWord(CCCommonUtils::getNameById(newest->monsterId) + " Lv." +
                        CCCommonUtils::getPropById(newest->monsterId, "level"),
                    20);
    summary.addOutcome(localText(outcome));
}

void showHelp(Summary& summary, const MailResourceHelpCellInfo& list)
{
    const auto* newest =
        list.helpList ? dynamic_cast<MailResourceHelpInfo*>(list.helpList->first()) : nullptr;
    const std::vector<ValueDict*> rewards = recordsOf(newest ? newest->rewardList.getObject() : nullptr);
    if (rewards.empty())
        return summary.addText(plainLine(list.title, longestText));
    constexpr size_t mostShown = 3;
    for (size_t i = 0; i < rewards.size(); ++i)
    {
        const int value = rewards[i]->getInt("v");
        // The first reward is drawn even if it is too wide, so the row never consists of dots
        // alone. After that the dots replace the first one that doesn't fit, or the fourth: five
        // rewards show at most three and "...", while three that fit show no dots.
        if (i > 0 && (i == mostShown || !summary.hasRoomFor(value)))
            return summary.addWord("...");
        summary.addRewardWithAmount(rewards[i]->getInt("t"), value);
    }
}

/** False when there is neither. */
bool showExperienceAndLosses(Summary& summary, const MailInfo& mail)
{
    bool hasAny = false;
    for (const ValueDict* reward : recordsOf(mail.exploreReward))
    {
        if (reward->getInt("type") != RewardController::experience)
            continue;
        summary.addWord("EXP");
        summary.addWord("+" + CC_CMDITOA(reward->getInt("value")));
        hasAny = true;
        // Only the first experience entry is shown.
        break;
    }
    const ValueDict* traps = CCCommonUtils::castDict(mail.exploreTrap);
    std::string last;
    // Ends with the last key in the dictionary's own order; of several traps only that one's
    // amount is shown.
    for (const ValueDict::Entry& trap : *traps)
        last = trap.key;
    // False here means that nothing has been drawn. showMailSummary() relies on that, as it then
    // puts a text in the same place.
    if (last.empty())
        return hasAny;
    summary.addWord(localText("105019"));
    summary.addWord(CC_CMDITOA(traps->getInt(last)));
    return true;
}

/** Whether the mail's kind is told by more than a text. */
bool showRow(Summary& summary, const MailInfo& mail, MailPlace place)
{
    // The class of the object decides here, not the mail's type, because the lists and first
    // rewards are members of these subclasses.
    if (const auto* hunts = dynamic_cast<const MailMonsterCellInfo*>(&mail))
    {
        showHunt(summary, *hunts, place);
        return true;
    }
    if (const auto* gathered = dynamic_cast<const MailResourceCellInfo*>(&mail))
    {
        if (gathered->hasFirstReward)
            summary.addRewardWithAmount(gathered->firstRewardType, gathered->firstRewardValue);
        else
            summary.addText(localText("108896"));
        return true;
    }
    if (const auto* sent = dynamic_cast<const MailResourceHelpCellInfo*>(&mail))
    {
        showHelp(summary, *sent);
        return true;
    }
    return mail.type == MailType::exploration && showExperienceAndLosses(summary, mail);
}

// Type 3 has a portrait in both places, type 26 only in the box. pictureOf() and showMailPicture()
// both ask this, so a type added here changes the picture and the portrait laid over it together.
bool showsPortrait(int type, MailPlace place)
{
    constexpr int senders[] = {0, 1, 3, 7, 11, 12, 17, 19, 20, 23, 24};
    constexpr int sendersInBox[] = {26, 27, 34};
    return std::ranges::count(senders, type) > 0 ||
           (place == MailPlace::box && std::ranges::count(sendersInBox, type) > 0);
}

// The order counts: the moderator's folder goes before a portrait, and a portrait before the
// picture of the kind. An empty result makes showMailPicture() take "mail_pic_flag_2".
std::string pictureOf(const MailInfo* mail, MailPlace place)
{
    if (mail->tabType == MailFolder::moderator && place == MailPlace::box)
        return "mange-mod";
    if (showsPortrait(mail->type, place))
        return plainLine(mail->pic);
    switch (mail->type)
    {
    case MailType::notice:
    case MailType::studio:
    case MailType::systemNotice:
        return "mail_pic_flag_2";
    case MailType::battleReport:
        return mail->isPlayerAttacking() ? "mail_pic_flag_4_1" : "mail_pic_flag_4";
    case MailType::scouted:
        return "mail_pic_flag_8";
    case MailType::gathering:
    case MailType::scoutReport:
    case MailType::occupation:
    case MailType::exploration:
    case MailType::announcement:
    case MailType::monsterHunt:
        // The type's number is part of the file's name, so a kind added to this group needs a
        // picture with its number.
        return "mail_pic_flag_" + std::to_string(mail->type);
    case MailType::worldBoss:
        return place == MailPlace::folder ? "mail_pic_flag_4_1" : "";
    case MailType::chatRoom:
        return place == MailPlace::box ? "mail_pic_flag_31" : "";
    case MailType::clearedFog:
        return place == MailPlace::box ? "youjiantubiao_01" : "";
    default:
        return "";
    }
}
} // namespace

std::string showMailSummary(Node* holder, MailInfo* mail, const Color3B& color, MailPlace place)
{
    // Rows are filled again and again, and the former mail's labels would stay below the new ones.
    holder->removeAllChildren();
    Summary summary(holder, color, place);
    if (showRow(summary, *mail, place))
        return mail->type == MailType::exploration ? localText("108675") : "";
    const Lines lines = describe(mail, place);
    // The title is read only after describe(), which may have renewed it. In a folder it is cut to
    // 30 letters. Battles and scoutings have had their cut, if any, in describe(), and a folder's
    // world boss goes uncut; other texts are cut to lineLetters here. addText() still limits the
    // height of them all.
    if (lines.text.empty())
        summary.addText(
            shortened(plainLine(mail->title, longestText), place == MailPlace::box ? longestText : 30));
    else if (mail->type == MailType::battleReport || mail->type == MailType::scoutReport ||
             (mail->type == MailType::worldBoss && place == MailPlace::folder))
        summary.addText(plainLine(lines.text, longestText));
    else
        summary.addText(shortened(plainLine(lines.text, longestText), lineLetters));
    return lines.sender;
}

void showMailPicture(Node* holder, const MailInfo* mail, MailPlace place)
{
    constexpr int size = 80;
    holder->removeAllChildren();
    const std::string picture = pictureOf(mail, place);
    Sprite* sprite = CCLoadSprite::createSprite((picture.empty() ? "mail_pic_flag_2" : picture) + ".png");
    // The lower bound of 1 keeps an empty picture from causing a division by zero.
    const float scale = size / std::max(1.f, sprite->getContentSize().width);
    const float shrink = mail->tabType == MailFolder::persons ? 0.9f : 1;
    // The box shrinks pictures but doesn't enlarge them: one 40 wide keeps its size there and
    // doubles in a folder. One 160 wide gets 0.5 in either, or 0.45 among persons.
    sprite->setScale(shrink * (place == MailPlace::box ? std::min(scale, 1.f) : scale));
    holder->addChild(sprite);
    // Comes after the plain picture, which thus lies beneath the portrait.
    if (place == MailPlace::box && showsPortrait(mail->type, place))
        addCustomPortrait(holder, mail->fromUid, mail->picVer, size);
}

// Counts letters, not bytes. The dots take three places themselves, so up to three letters too
// many are let through: with a limit of 40, a text of 43 stays whole and one of 44 becomes 40 and
// the dots.
std::string shortened(const std::string& text, int letters)
{
    constexpr int worthCutting = 3;
    if (Utf8Utils::strlen(text.c_str()) <= letters + worthCutting)
        return text;
    return CCCommonUtils::subStrByUtf8(text, 0, letters) + "...";
}

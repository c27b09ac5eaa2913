/*
 * Turns the raw text of a mail into the words the player reads. refreshMailContent first lets
 * wordByKind rewrite the text by the type of the mail, then passes the result to decode if the
 * mail is still flagged as coded. The helpers look up localized texts by id and fill in their
 * placeholders; some also set the title, the sender's name or the flag on the mail. Text that does
 * not have the expected form is left as it is.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/RomanNumeral.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "model/StoredMails.h"

#include <cstdlib>

// Much of what the system writes is coded: a text id and the values for its placeholders, joined by "|".

namespace
{
using Fields = std::vector<std::string>;

std::string levelText(const std::string& level)
{
    return romanNumeral(wholeOf(level), 29);
}

// What some kinds do with their text

/** "scout", or "scout|what he has seen|anything". */
std::string wordScouted(const std::string& body)
{
    const Fields fields = CCCommonUtils::splitString(body, "|");
    // With no separator the whole body is the scout's name.
    if (fields.size() == 1)
        return localText("105524", {body});
    if (fields.size() != 3)
        return body;
    const std::string& seen = fields[1];
    // An unknown value falls back to the text used when nothing is said of what was seen.
    const char* text = seen == "1" ? "137429" : seen == "2" ? "137431" : seen == "3" ? "137430" : "105524";
    return localText(text, {fields[0]});
}

std::string wordSystemMail(const std::string& body)
{
    const Fields fields = CCCommonUtils::splitString(body, ",");
    // Fields after the second are dropped: "a,b,c" is told with a and b. A body without a comma is
    // returned unchanged.
    return fields.size() >= 2 ? localText("105551", {fields[0], fields[1]}) : body;
}

/** "text id|giver|his alliance, a blank or nothing|text id of the pack|price" */
std::string wordPaidGift(MailInfo& mail, const std::string& body)
{
    mail.fromName = localText("105305");
    // Clearing the flag keeps refreshMailContent from decoding the finished text a second time. It
    // happens before the fields are counted, so a body that is too short is shown raw as well.
    mail.itemIdFlag = 0;
    const ValueArray* fields = CCCommonUtils::split(body, "|");
    if (fields->count() < 5)
        return body;
    // A blank stands for no alliance, just like an empty field. The field must keep its place, or
    // the pack and the price would be read from the wrong positions.
    const std::string abbr = fields->getText(2);
    const std::string name = nameWithAlliance(abbr == " " ? "" : abbr, fields->getText(1));
    mail.title = localText("101007", {name});
    return localText(fields->getText(0), {name, localText(fields->getText(3)), " $" + fields->getText(4)});
}

std::string wordWorldBoss(const MailInfo& mail, const std::string& body)
{
    const ValueArray* attackers = mail.worldBossInfo ? mail.worldBossInfo->getArray("attList") : nullptr;
    if (!attackers)
        return body;
    // Stays empty if no attacker is marked as leader; if several are, the last one is named.
    std::string leader;
    for (const ValueDict* attacker : recordsOf(attackers))
        if (attacker->getInt("leader") == 1)
            leader = attacker->getText("name");
    return localText("137450", {leader});
}

// May change more of the mail than its text: wordPaidGift also sets the title, the sender's name
// and the flag.
std::string wordByKind(MailInfo& mail, const std::string& body)
{
    switch (mail.type)
    {
    case MailType::scouted:
        // A flagged report is coded, so it is left whole for decode instead of being split here.
        return mail.itemIdFlag == 1 ? body : wordScouted(body);
    case MailType::system:
        return wordSystemMail(body);
    case MailType::textWithArguments:
        return wordPaidGift(mail, body);
    case MailType::worldBoss:
        return wordWorldBoss(mail, body);
    default:
        return body;
    }
}

// Coded messages

std::string signedEffect(const std::string& number, const std::string& value)
{
    constexpr const char* upkeepSaved = "64"; // told as the change of the upkeep
    const bool isNegative = value.find('-') != std::string::npos;
    // The sign is turned round for this effect: "-5" is shown as "+5" and "5" as "-5". The minus
    // has to be the first character, since substr(1) cuts off exactly one.
    if (number == upkeepSaved)
        return isNegative ? "+" + value.substr(1) : "-" + value;
    return isNegative ? value : "+" + value;
}

/** From "number,value;number,value". */
std::string effectLines(const std::string& effects)
{
    std::string lines;
    // The closing line break is added only if the last effect has a text. In "8,5;64,-3" both have
    // one, so the result is a line with +5, a line with +3 and a final break.
    bool isLastTold = false;
    for (const std::string& effect : CCCommonUtils::splitString(effects, ";"))
    {
        const Fields pair = CCCommonUtils::splitString(effect, ",");
        // A malformed pair and an effect without a text of its own both end up empty here and are
        // skipped.
        const std::string text =
            pair.size() == 2 ? MailController::getInstance()->getAddDlgByNum(pair[0]) : "";
        isLastTold = !text.empty();
        if (isLastTold)
            lines += "\n" + localText(text, {signedEffect(pair[0], pair[1])});
    }
    return isLastTold ? lines + "\n" : lines;
}

/** From "text id@item@effects". */
std::string wordItemEffects(const Fields& fields)
{
    const std::string item = localText(CCCommonUtils::getPropById(fields[1], "name"));
    return localText(fields[0], {item, effectLines(fields[2])});
}

// Returns four values whatever comes in, so that each placeholder gets something. For "138086|7|9"
// these are 7 and 9 in the first two colours, then two empty strings.
Fields colouredValues(const Fields& fields)
{
    Fields values;
    for (const std::string colour : {"ffA22200", "ff865200", "ff0D6B1A", "ff008082"})
    {
        // Starts at 1, because field 0 is the text id and not a value.
        const size_t place = values.size() + 1;
        values.push_back(place < fields.size() ? "[color=" + colour + "]" + fields[place] + "[/color]" : "");
    }
    return values;
}

/** What has befallen a building of the alliance. One without a name of its own is told by its number. */
void decodeTerritory(MailInfo& mail, const Fields& fields)
{
    const bool isNamed = fields.size() == 6; // the empty name is no field
    // Position of the first field after the optional name. With five fields the tile is field 2,
    // the title's text id field 3 and the building's number field 4. With six, the tile and title
    // move up to 3 and 4, and the last field is not used.
    const size_t next = isNamed ? 2 : 1;
    const std::string building = isNamed ? fields[1] : localText("115312", {fields.back()});
    const Point tile = WorldController::getPointByIndex(wholeOf(fields[next + 1]));
    const std::string place = CCCommonUtils::format(" (X:%.0f Y:%.0f) ", tile.x, tile.y);
    mail.contents = localText(fields[0], {building, fields[next], place, building});
    mail.title = localText(fields[next + 2], {building});
}

/** What fits no rule stays as it came. */
void decode(MailInfo& mail, const std::string& body)
{
    // The rules are tried in order and the special ones must stay ahead of the general ones. A
    // territory message of five fields, for example, would also fit the last rule, which would
    // hand its tile over as a bare number.
    const Fields fields = CCCommonUtils::splitString(body, "|");
    if (fields.empty())
        return;
    const std::string& text = fields[0];
    const size_t count = fields.size();

    // A body in the "@" form has no "|" and so counts as a single field. Tested later, it would be
    // looked up whole as a text id.
    if (const Fields item = CCCommonUtils::splitString(body, "@"); count == 1 && item.size() == 3)
        mail.contents = wordItemEffects(item);
    else if (text == "138086" || text == "138068")
    {
        mail.sourceContents = body; // the reader lays these rewards out by itself
        mail.contents = localText(text, colouredValues(fields));
    }
    else if (count == 1)
        mail.contents = localText(body);
    else if (count == 2 && text == "105719")
    {
        // The value comes in milliseconds: 1500000 becomes 1500 seconds.
        const long seconds = integerOf(realOf(fields[1]) / 1000);
        mail.contents = localText(text, {CCCommonUtils::timeStampToDate(seconds)});
    }
    else if (count == 2 && text == "133059")
        mail.contents = localText(text, {levelText(fields[1])});
    else if (count == 3 && fields[1] == "133019")
        mail.contents = localText(text, {localText(fields[1], {levelText(fields[2])})});
    else if ((count == 5 || count == 6) && text == "115336")
        decodeTerritory(mail, fields);
    else if (count <= 5 || (count == 7 && text == "115494"))
        mail.contents = localText(text, Fields(fields.begin() + 1, fields.end()));
}
} // namespace

void MailController::refreshMailContent(const std::string& uid, const std::string& text)
{
    MailInfo* mail = storedMail(uid);
    if (!mail)
        return;
    LOG_INFO("content: %zu bytes", text.size()); // it may be private
    const std::string body = wordByKind(*mail, text);
    // Stored before decoding, so that a body which decode cannot match is still shown.
    mail->contents = body;
    // The flag has to be read after wordByKind, which may have cleared it.
    if (mail->itemIdFlag == 1)
        decode(*mail, body);
}

// Returns a text id, not the text itself. The empty result for an unlisted effect tells
// effectLines to leave that effect out.
std::string MailController::getAddDlgByNum(const std::string& number)
{
    static constexpr struct
    {
        const char* number;
        const char* text;
    } effects[] = {
        {"1010", "110054"}, {"1030", "110055"}, {"8", "110056"},  {"50", "110058"}, {"38", "110063"},
        {"60", "110057"},   {"64", "110062"},   {"66", "110060"}, {"68", "110059"}, {"69", "110061"},
    };
    for (const auto& effect : effects)
        if (number == effect.number)
            return effect.text;
    return "";
}

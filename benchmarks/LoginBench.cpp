/*
 * Measures how long the game takes to spread the log-in data over its models, step by step through
 * CCCommonUtils::initOperation. The first benchmark applies the data as they are read and takes
 * parsing the same text as its unit. The second makes a veteran's data: it enlarges the game's own
 * tables, derives a record from each of their rows and adds generated mails. Since the models and
 * tables are shared by the whole process, it also logs out and sets the tables up again at the
 * end.
 */
#include "Bench.h"
#include "Measured.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Net/command/LogoutCommand.h"
#include "controller/LocalController.h"
#include "engine/base/Clock.h"
#include "engine/files/CCFileUtils.h"
#include "kit/Game.h"
#include "kit/LoginData.h"

#include <rapidjson/document.h>
#include <unistd.h>

namespace
{
/** Some of the data ask for the scene. */
class Running : public Measured<Game>
{
};
} // namespace

/** The steps that only move data: the others load pictures and talk to the shell and the server. */
static void applySteps(ValueDict* data)
{
    // Steps 3 to 50 are 48, of which 45 are left without the three.
    for (int step = 3; step <= 50; ++step)
        if (step != 29 && step != 44 && step != 45)
            CCCommonUtils::initOperation(step, data);
}

BENCH("the log-in data applied", 5)
{
    const Running game;
    const std::vector<std::string> files = readLoginFiles(Clock::milliseconds());
    // Made outside the rounds and their pools, so that each round applies the same data.
    ValueDict* data = loginData(files);
    measureInRunsOf("times parsing its text",
                    [&]
                    {
                        for (const std::string& file : files)
                        {
                            rapidjson::Document document;
                            // This form of Parse leaves the text as it is, so the next round can
                            // read it again.
                            document.Parse(file.data(), file.size());
                            keep(document);
                        }
                    });
    measure(
        [&]
        {
            const AutoreleasePool round;
            applySteps(data);
        });
}

// A veteran

namespace
{
/** Adds copies of the group's rows under new ids until it has so many. */
void growTable(const std::string& group, int size, int firstNewId)
{
    std::vector<std::pair<std::string, const ValueDict*>> rows;
    for (const ValueDict* row : rowsOf(group))
        rows.emplace_back(row->getText("id"), row);
    // The source index runs on into the copies themselves: with 3 rows to begin with, copy 3
    // repeats row 3, which is a copy of row 0.
    for (int copy = 0; std::ssize(rows) < size; ++copy)
        rows.emplace_back(std::to_string(firstNewId + copy), rows[copy].second);

    std::string xml = "<database><Group id=\"" + group + "\">";
    for (const auto& [id, row] : rows)
    {
        xml += "<row id=\"" + id + "\"";
        // The new id is written above, and an XML element can't have the same attribute twice.
        for (const ValueDict::Entry& column : *row)
            if (column.key != "id")
                xml += " " + column.key + "=\"" + row->getText(column.key) + "\"";
        xml += "/>";
    }
    // The process id keeps benchmarks that run at the same time from writing each other's file.
    const auto file = std::filesystem::temp_directory_path() / ("rows" + std::to_string(getpid()) + ".xml");
    CCFileUtils::writeFile(file, xml + "</Group></database>");
    LocalController::shared()->DBXMLManager()->initWithFile(file);
    std::filesystem::remove(file);
}

/** The same record for each row of the group, with the row's id under the key. */
ValueArray* oneForEachRow(const std::string& group, const char* idKey, const char* json)
{
    ValueArray* records = ValueArray::create();
    for (const ValueDict* row : rowsOf(group))
    {
        // Parsed anew for each row, as a shared dictionary would end up with the last row's id in
        // all places.
        ValueDict* record = serverData(json);
        record->set(idKey, row->getText("id"));
        records->add(record);
    }
    return records;
}

ValueArray* manyMails(int count)
{
    static constexpr const char* kinds[] = {
        R"({"type": 4, "battleType": 3, "contents": {"atkName": "Mirela", "defName": "Bogdan", "win": 1}})",
        R"({"type": 4, "battleType": 6, "contents": {"atkName": "Bogdan", "defName": "Mirela", "win": 0}})",
        R"({"type": 8, "title": "1", "contents": "Bogdan"})",
        R"({"type": 6, "title": "1", "contents": "Bogdan|2|1"})",
        R"({"type": 2, "itemIdFlag": 1, "title": "105550", "fromName": "105305", "contents": "105551",
            "rewardId": "7,200201,5|0,0,20000"})",
        R"({"type": 16, "title": "The siege begins", "contents": "At noon the monsters march on our walls."})",
        R"({"type": 17, "fromName": "Mirela", "alliance": "OAK", "contents": "Join us before the rally."})",
        R"({"type": 1, "fromName": "Mirela", "fromUid": "1000002", "pic": "g008", "totalNum": 3, "chats": [
            {"uid": "a", "type": 1, "fromUid": "1000002", "contents": "Rally tonight. Bring archers."},
            {"uid": "b", "type": 0, "toUid": "1000002", "contents": "How many shall I bring along?"},
            {"uid": "c", "type": 1, "fromUid": "1000002", "contents": "All that can still hold a bow."}]})",
    };
    ValueArray* mails = ValueArray::create();
    for (int i = 0; i < count; ++i)
    {
        // The eight kinds take turns, so 2000 mails have 250 of each.
        ValueDict* mail = serverData(kinds[i % std::size(kinds)]);
        // The product wraps at 32 bits, and as the factor is odd, no two mails get the same eight
        // digits. Mail 0 begins with 00000000 and mail 1 with 9e3779b1; with the 24 fixed digits
        // an id has 32.
        mail->set("uid", CCCommonUtils::format("%08x4f6a9c2e8b1d7035e4a6c9f1", i * 2654435761u));
        // Each is ten minutes older than the one before, which makes the last of 2000 nearly 14
        // days old.
        mail->set("createTime", std::to_string(Clock::milliseconds() - i * 600000LL));
        // Every third has status 0. As 3 and 8 have no common divisor, each kind gets mails of
        // both states.
        mail->set("status", i % 3 == 0 ? "0" : "1");
        mail->set("rewardStatus", "1");
        mail->set("save", "0");
        mails->add(mail);
    }
    return mails;
}
} // namespace

BENCH("a veteran's log-in data applied: 2,000 mails, 500 items, all research, 200 quests", 120)
{
    const Running game;
    // The tables have to grow before oneForEachRow walks them below, as it makes exactly one
    // record for each row it finds.
    growTable("goods", 500, 280000);
    growTable("quest", 200, 2900000);
    ValueDict* data = loginData(readLoginFiles(Clock::milliseconds()));
    data->set("mails", manyMails(2000));
    data->set("items", oneForEachRow("goods", "itemId", R"({"count": 12, "uuid": "7d0c5b1e92a84f36b7e1"})"));
    data->set("science", oneForEachRow("science", "itemId", R"({"level": 9, "max_lv": 10, "para1": 50,
        "para2": 18, "nextPara2": 20, "time_research": 1200, "building_condition": 403010,
        "science_condition": "", "research_need": "0;60000|3;60000"})"));
    data->set("task", oneForEachRow("quest", "id", R"({"state": 0, "num": 8, "reward": [
        {"type": 6, "value": 60}, {"type": 0, "value": 2000}, {"type": 7, "value": {"id": 200201, "num": 2}}]})"));

    const auto logOut = []
    {
        const AutoreleasePool round;
        LogoutCommand::purgeModels();
    };
    measure(
        [&]
        {
            const AutoreleasePool round;
            applySteps(data);
        },
        logOut);
    logOut();
    // The enlarged groups sit in the shared controller, which outlives this benchmark, so it is
    // set up again for whatever runs next.
    LocalController::shared()->init();
}

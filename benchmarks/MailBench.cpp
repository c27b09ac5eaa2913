/*
 * Measures opening two views of one large battle report. The report is generated as JSON: side
 * describes an attacker or defender with 49 helpers, and army gives each of these players the same
 * troops. RallyReport reads it once into a mail, from which each round makes a new view.
 */
#include "Bench.h"
#include "Measured.h"

#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/MailBattleDetailView.h"

namespace
{
constexpr int helpers = 49;
constexpr int levels = 6;

/** An army of all kinds. */
std::string army()
{
    std::string kinds;
    // Four kinds of six levels make 24 entries, with ids from 107000 to 107005 and so on up to
    // 107305.
    for (const int kind : {107000, 107100, 107200, 107300})
        for (int level = 0; level < levels; ++level)
            kinds +=
                (kinds.empty() ? "" : ",") +
                json(R"({"armId": ?, "num": 25000, "dead": 1200, "kill": 3000, "hurt": 700})", kind + level);
    return "[" + kinds + "]";
}

// Gives members without the braces around them, so that both sides fit into one object. The name
// begins each key, as in atkUser and atkHelpReport, and also each helper's id, from atk0 to atk48.
// With the player's own army, a side has 50 armies of 24 entries, or 1200.
std::string side(const std::string& name)
{
    std::string allies;
    std::string uids;
    for (int i = 0; i < helpers; ++i)
    {
        const std::string uid = name + std::to_string(i);
        allies += (i ? "," : "") + json(R"({"name": ?, "genKill": ["3"], "armyInfo": ...})", uid, army());
        uids += (i ? "," : "") + json("?", uid);
    }
    return json(R"(?: {"uid": ?, "name": "Mirela", "alliance": "OAK", "pointId": 5000}, ?: {"name": "Oaks"},
        ?: [], ?: ..., ?: [...], ?: [...], ?: {"num": 50000, "dead": 900, "kill": 800, "hurt": 70})",
                name + "User", name, name + "Alliance", name + "Gen", name + "Report", army(),
                name + "Helper", uids, name + "HelpReport", allies, name + "ArmyTotal");
}

class RallyReport : public Measured<Game>
{
public:
    RallyReport()
    {
        m_mail = MailInfo::create();
        m_mail->readBattle(serverData(json(
            R"({..., ..., "winner": "atk", "battleType": 3, "warPoint": 5000})", side("atk"), side("def"))));
        m_mail->isReadContent = true;
    }
    /** Made, and brought onto the stage, while an earlier one keeps the sheets loaded. */
    template <class View>
    void measureOpening()
    {
        // Has to outlive the measurement, or the first round would also pay for loading.
        const CCSafeObject<View> earlier = View::create(m_mail);
        measure(
            [this]
            {
                const AutoreleasePool round;
                Node* view = View::create(m_mail);
                this->scene()->addChild(view);
                view->removeFromParent();
            });
    }

private:
    CCSafeObject<MailInfo> m_mail;
};
} // namespace

BENCH("opening the report of a rally with 50 players a side", 10)
{
    RallyReport().measureOpening<BattleReportMailPopUpView>();
}

BENCH("opening the details of that battle", 10)
{
    RallyReport().measureOpening<MailBattleDetailView>();
}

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
    for (const int kind : {1070, 1071, 1072, 1073})
        for (int level = 0; level < levels; ++level)
            kinds += std::string(kinds.empty() ? "" : ",") + R"({"armId": ")" + std::to_string(kind) + "0" +
                     std::to_string(level) + R"(", "num": 25000, "dead": 1200, "kill": 3000, "hurt": 700})";
    return "[" + kinds + "]";
}

std::string side(const std::string& name)
{
    std::string allies;
    std::string uids;
    for (int i = 0; i < helpers; ++i)
    {
        const std::string uid = name + std::to_string(i);
        allies += std::string(i ? "," : "") + R"({"name": ")" + uid + R"(", "genKill": ["3"], "armyInfo": )" +
                  army() + "}";
        uids += std::string(i ? "," : "") + '"' + uid + '"';
    }
    return '"' + name + R"(User": {"uid": ")" + name +
           R"(", "name": "Mirela", "alliance": "OAK", "pointId": 5000}, ")" + name +
           R"(Alliance": {"name": "Oaks"}, ")" + name + R"(Gen": [], ")" + name + R"(Report": )" + army() +
           ", \"" + name + R"(Helper": [)" + uids + "], \"" + name + R"(HelpReport": [)" + allies + "], \"" +
           name + R"(ArmyTotal": {"num": 50000, "dead": 900, "kill": 800, "hurt": 70})";
}

class RallyReport : public Measured<Game>
{
public:
    RallyReport()
    {
        m_mail = MailInfo::create();
        m_mail->readBattle(serverData("{" + side("atk") + "," + side("def") +
                                      R"(, "winner": "atk", "battleType": 3, "warPoint": 5000})"));
        m_mail->isReadContent = true;
    }
    /** Made, and brought onto the stage, while an earlier one keeps the sheets loaded. */
    template <class View>
    void measureOpening()
    {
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

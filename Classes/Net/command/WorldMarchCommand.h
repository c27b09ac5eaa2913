#pragma once

#include "Net/command/CommandBase.h"
#include "Net/command/PaysAhead.h"
#include "model/WorldTypes.h"

#include <optional>

class ValueArray;

/**
 * Sends a march from the city. The march itself comes as a push. The success callback gets the reply's data
 * only for a rally; after a refusal no callback runs.
 */
class WorldMarchCommand : public CommandBase, public PaysAhead
{
public:
    /** What becomes of the resources. */
    enum ResourceMode
    {
        deliver = -1,
        withdraw = 0
    };

    /**
     * The soldiers are boxed integers by id. Null, -1 and an empty team are not sent. The dragon that is
     * selected at this moment goes along.
     */
    WorldMarchCommand(unsigned targetIndex, MarchMethodType method, const std::string& schoolUuid,
                      unsigned ownerFlag = 1, ValueDict* soldiers = nullptr, ValueArray* resources = nullptr,
                      int ept = -1, ValueArray* generals = nullptr, int rallyOption = -1,
                      const std::string& team = {}, int resourceMode = deliver);
    void handleNoReply() override;
    void handleDouble() override;
    /** What the player has paid in advance for a hunt, as wood for a scout; a refusal gives it back. */
    void setStaminaPaid(int stamina) { m_staminaPaid = stamina; }

    /** In stamina; none for what is no hunt. The hint tells of a boss whose tile may not be loaded. */
    static std::optional<int> getHuntCost(unsigned targetIndex, WorldCityType targetHint);

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
    void keepSoldiersHome();
    void refund();
    void showRefusal(const std::string& code, const ValueDict* params) const;

    MarchMethodType m_method;
    CCSafeObject<ValueDict> m_soldiers;
    int m_staminaPaid = 0;
};

/**
 * Asks whether a march may start, and whether it "needBreakShield". Only two refusals stop it: the others
 * reach the fail callback as a success, and "world.march" decides.
 */
class WorldMarchCheck : public CommandBase
{
public:
    WorldMarchCheck(int targetIndex, int cityType, int fightIntent);

private:
    void refuse(const std::string& code, ValueDict* params) override;
};

/*
 * Fills in the details of a march, and can do so repeatedly for the same object. `setInfo` reads
 * the owner's uid and name before the soldiers, because `readSoldiers` looks for that uid among
 * the members and gives that name to the owner's soldiers.
 */
#include "model/MarchDetailInfo.h"

#include "engine/base/ValueDict.h"

namespace
{
// The field's present value is the default, so a missing key changes nothing.
template <class Kind>
void readKind(const ValueDict* params, const char* key, Kind& field)
{
    field = static_cast<Kind>(params->getInt(key, static_cast<int>(field)));
}
} // namespace

void MarchDetailInfo::setInfo(const ValueDict* params)
{
    if (!params)
        return;
    params->read("uid", m_uid);
    params->read("uuid", m_uuid);
    params->read("name", m_name);
    params->read("targetPointIndex", m_targetPointIndex);
    readKind(params, "marchState", m_marchState);
    readKind(params, "targetType", m_targetType);
    readKind(params, "marchType", m_marchType);
    params->read("startStamp", m_startStamp);
    params->read("endStamp", m_endStamp);
    params->read("actionMax", m_actionMax);
    readSoldiers(params);
    // Cleared only when new ones come, so that they replace the old ones instead of following
    // them.
    if (params->has("generals"))
        m_generals.clear();
    for (const ValueDict* general : params->records("generals"))
        m_generals.push_back({general->getText("genId"), general->getInt("level")});
}

void MarchDetailInfo::readSoldiers(const ValueDict* params)
{
    m_soldiers.clear();
    // Three members get the groups 2, 3 and 4, and the owner's soldiers then go to 5.
    int group = leaderGroup + 1;
    bool isOwnerListed = false;
    // `readMember` adds to the total, so a new count has to start at zero.
    if (params->has("members"))
        m_totalTroops = 0;
    for (const ValueDict* member : params->records("members"))
    {
        if (member->getText("uid") == m_uid || member->has("monsterId"))
            isOwnerListed = true;
        readMember(member, group++);
    }
    if (isOwnerListed)
        return;
    params->read("totalTroops", m_totalTroops);
    for (const ValueDict* entry : params->records("soldiers"))
        m_soldiers[group].push_back({entry->getText("armyId"), entry->getInt("count"), m_name, false, {}});
}

void MarchDetailInfo::readMember(const ValueDict* member, int group)
{
    for (const ValueDict* entry : member->records("soldiers"))
    {
        const MarchSoldierDetail soldiers = {entry->getText("armyId"), entry->getInt("count"),
                                             member->getText("name"), entry->getBool("leader"),
                                             member->getText("monsterId")};
        // A leader's soldiers leave their member's group, but still count in the total.
        m_soldiers[soldiers.leader ? leaderGroup : group].push_back(soldiers);
        m_totalTroops += soldiers.count;
    }
}

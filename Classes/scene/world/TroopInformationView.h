#pragma once

#include "model/MarchDetailInfo.h"
#include "scene/world/BaseTileInfo.h"

#include <string>

class ValueDict;

/** One kind of soldiers. */
class TroopArmyCell : public Node, public LayoutOwner
{
public:
    static TroopArmyCell* create(const std::string& name, const std::string& count,
                                 const std::string& armyId);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& name, const std::string& count, const std::string& armyId);

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<Node> m_iconNode;
    Bound<Node> m_levelNode;
};

/** The soldiers of a march, owner by owner, in a list that hangs below its origin. */
class TroopInformation : public Node
{
public:
    /** From the server's details of the march. */
    static TroopInformation* create(const ValueDict* detail);

private:
    bool init(const ValueDict* detail);

    MarchDetailInfo m_info;
};

/** Asks who is in a march, and shows it. */
class TroopInformationView : public BaseTileInfo
{
public:
    static TroopInformationView* create(const std::string& marchUuid);

private:
    explicit TroopInformationView(std::string marchUuid);
    bool init() override;
    void sendRequest();
    void onRequestCallback(ValueDict* detail);

    std::string m_uuid;
};

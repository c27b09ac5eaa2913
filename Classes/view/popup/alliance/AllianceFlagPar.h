#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

/** An alliance's flag with what sparkles, burns or falls over it. Its position is the flag's centre. */
class AllianceFlagPar : public Node
{
public:
    static constexpr int pictureTag = 444;

    /** As `AllianceInfo::getAllianceIcon` names it. For another flag, make another one. */
    static AllianceFlagPar* create(const std::string& flagPicture);

private:
    bool initWithPicture(const std::string& flagPicture);
    void createPar(const std::string& flagPicture);

    CCSafeObject<Node> m_particles; // none for a plain flag
};

/** A layout that plays its timeline of the same name. */
class FlagAniCCB : public CCAniNode, public LayoutOwner
{
public:
    static FlagAniCCB* create(const std::string& name);

private:
    bool initWithName(const std::string& name);
};

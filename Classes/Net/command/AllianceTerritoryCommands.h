#pragma once

#include "Net/command/AllianceCommand.h"

// The alliance's buildings and zones on the world map, and moving a city to them.

/** All of the alliance's buildings. */
class AllianceTerritoryShowCommand : public AllianceCommand
{
public:
    // Notices
    static constexpr const char* received = "al.territory.data.back"; // the reply's data
    static constexpr const char* failed = "al.territory.data.backfail";

    AllianceTerritoryShowCommand();
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

class AllianceTerritoryDetailCommand : public AllianceCommand
{
public:
    explicit AllianceTerritoryDetailCommand(int point);
};

/** Whether a member who is about to go has resources in the warehouse. */
class AllianceTerritoryCheckIfStorageCommand : public AllianceCommand
{
public:
    /** A notice with the reply's data, and the "uid" that was asked about. */
    static constexpr const char* received = "check.if.storage.databack";

    explicit AllianceTerritoryCheckIfStorageCommand(const std::string& uid);
    /** What the notice's object says about that member: 1 with resources, 0 without, else -1. */
    static int answerFor(const std::string& uid, RefObject* notice);

private:
    void take(ValueDict* params) override;
};

/** Sends a member's march home from a building. */
class AllianceTerritoryQianfanCommand : public AllianceCommand
{
public:
    explicit AllianceTerritoryQianfanCommand(const std::string& uuid);
};

/** Whether the tax of the alliance's territory can be taken. */
class AllianceTerritoryTaxRwdCmd : public AllianceCommand
{
public:
    AllianceTerritoryTaxRwdCmd();

private:
    void take(ValueDict* params) override;
};

/** Takes the tax. */
class DailyTacRwdCmd : public AllianceCommand
{
public:
    static constexpr const char* ended = "ALLIANCE_TERRITORY_TAX_RM_WAIT"; // a notice without an object

    DailyTacRwdCmd();
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** The alliance's zones. */
class AllianceTilesGetAllCmd : public AllianceCommand
{
public:
    AllianceTilesGetAllCmd();

private:
    void take(ValueDict* params) override;
};

/**
 * Names the fortresses; the sender puts "nameOne" to "nameFive" and "uidOne" to "uidFive". A refusal reaches
 * the success callback, with the code of a server's error.
 */
class AllianceSetTerritoryNameCommand : public AllianceCommand
{
public:
    AllianceSetTerritoryNameCommand();

private:
    void refuse(const std::string& code, ValueDict* params) override;
};

/** Finds a free tile for the player's city, and takes him there to move it. */
class AlPointFindCommand : public AllianceCommand
{
public:
    enum Place
    {
        nearLeader = 0,
        inTerritory = 1
    };

    explicit AlPointFindCommand(int op);

private:
    void take(ValueDict* params) override;
    void offerMove(int tile) const;
    void tellWhyNot(int answer) const;

    const int m_op;
};

/** Invites a member to move near a tile; below 0 there is none. */
class InviteTeleportCommand : public AllianceCommand
{
public:
    InviteTeleportCommand(const std::string& targetUid, const std::string& allianceId, int point);

private:
    void take(ValueDict* params) override;
};

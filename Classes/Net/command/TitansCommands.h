#pragma once

#include "Net/command/CommandBase.h"
#include "view/titans/QBTitansModel.h"

// The titans game. Their replies go to `QBTitansModel`, then these notices to its panel.
namespace TitansNotices
{
constexpr const char* opened = "CMD_RECIEVE_TITANS_OPEN";
constexpr const char* notOpened = "CMD_RECIEVE_TITANS_ERROR";
constexpr const char* started = "CMD_RECIEVE_TITANS_START";
/** Only who has bound his account may start. */
constexpr const char* needsBinding = "CMD_RECIEVE_TITANS_BIND_FB";
constexpr const char* levelUp = "CMD_RECIEVE_TITANS_LEVELUP";
/** The server has refused the fallen titan's end, or has not answered: see `postWhenFailed`. */
constexpr const char* noLevelUp = "CMD_TITANS_NO_LEVELUP";
constexpr const char* awarded = "CMD_RECIEVE_TITANS_AWARD";
} // namespace TitansNotices

/** Tells the titan's blood and the player's energy: a number below 1 stands for what the model has. */
class QBTitansReportCommand : public CommandBase
{
protected:
    QBTitansReportCommand(const char* key, int blood, int energy);
};

/** Its reply also begins the tutorial, or shows the tip of the day. */
class QBTitansOpenCommand : public CommandBase
{
public:
    QBTitansOpenCommand();

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** Sent while the fight goes on. */
class QBTitansAttackCommand : public QBTitansReportCommand
{
public:
    QBTitansAttackCommand(int blood, int energy);

private:
    void take(ValueDict* params) override;

    QBTitansModel::Blows m_told;
};

class QBTitansStartCommand : public QBTitansReportCommand
{
public:
    QBTitansStartCommand(int blood, int energy) : QBTitansReportCommand("killTitan.start", blood, energy) {}
    void handleNoReply() override;

private:
    void take(ValueDict* params) override;
    void refuse(const std::string& code, ValueDict* params) override;
};

/** Out of energy. */
class QBTitansStopCommand : public QBTitansReportCommand
{
public:
    QBTitansStopCommand(int blood, int energy) : QBTitansReportCommand("killTitan.pause", blood, energy) {}
};

/** The panel closes. */
class QBTitansCloseCommand : public QBTitansReportCommand
{
public:
    QBTitansCloseCommand(int blood, int energy) : QBTitansReportCommand("killTitan.close", blood, energy) {}
};

/** The titan has fallen. */
class QBTitansLevelUPCommand : public QBTitansReportCommand
{
public:
    QBTitansLevelUPCommand(int blood, int energy);

private:
    void take(ValueDict* params) override;
};

/** Takes the gold out of the bag. */
class QBTitansAwardCommand : public CommandBase
{
public:
    QBTitansAwardCommand();

private:
    void take(ValueDict* params) override;

    QBTitansModel::Blows m_told; // by the last report, which may be some blows ago
};

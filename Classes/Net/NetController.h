#pragma once

#include "Ext/CCSafeObject.h"

#include <string>
#include <vector>

class CommandBase;
class LoginCommand;
class ValueDict;
enum class CheckType;

/**
 * The channel to the game server, which only the shell's client can reach. Commands wait here for the
 * connection, for the log-in data and for their replies. GL thread only.
 */
class NetController : public RefObject
{
public:
    /** A notice without an object: a message of the server is about to be handled. */
    static constexpr const char* messageComes = "msg.net.message";

    static NetController* shared();

    // Commands
    void send(CommandBase* command);
    /** A message of the server: the oldest waiting command that takes it, else the push router. */
    void handleRecieve(ValueDict* reply);
    bool checkIsAlreadyInQueue(CheckType type, const std::string& key, ValueDict* check);
    /** No callback of this target will run; its commands stay. */
    void cancelForTarget(RefObject* target);
    /** Fails what is held back. */
    void clearRequestQueue();
    /** Forgets all commands, without a callback. */
    void clearAllRequest();
    /** Who must not send while the channel is busy asks first. */
    bool isProcessing() const;

    // Connection
    void connect();
    void doConnect(RefObject* object);
    void disconnect();
    bool isConnected();
    bool isNetWorkOK();
    /** The host of the saved server: 0 under the main domain, 1 under the alternate one, else as saved. */
    static std::string getIpByType(int type);
    /** Reports trouble, and asks the player what to do when the device has no network. */
    void checkNetWork(const std::string& reason);
    void doReconnection(RefObject* object);
    void sendLog(const std::string& type, const std::string& reason);
    void getServerStatus() {}

    /** The next attempt goes to the other port, now and then to the other host. */
    void tryOtherAddress();

    virtual std::string getIp() { return m_ip; }
    virtual void setIp(const std::string& ip) { m_ip = ip; }
    virtual int getPort() { return m_port; }
    virtual void setPort(int port) { m_port = port; }
    virtual std::string getZone() { return m_zone; }
    virtual void setZone(const std::string& zone) { m_zone = zone; }
    virtual int getServerId() { return m_serverId; }
    virtual void setServerId(int id) { m_serverId = id; }
    /** The connection ends on purpose: its loss means nothing until the next one is up. */
    virtual bool getIsChangingServer() { return m_isChangingServer; }
    virtual void setIsChangingServer(bool changing) { m_isChangingServer = changing; }
    /** Only "login" goes out. */
    virtual bool getIsLogout() { return m_isLogout; }
    virtual void setIsLogout(bool logout) { m_isLogout = logout; }
    virtual bool getFirstReconnect() { return m_firstReconnect; }
    virtual void setFirstReconnect(bool first) { m_firstReconnect = first; }

    // The shell's client
    void doSend(CommandBase* command);
    void doLogin(LoginCommand* command);
    void doLogout(CommandBase* command);
    void recordCmd(const std::string& key);

    // What notifications, timers and dialogs call
    void checkSendTimeout(float seconds);
    void checkSFSConnectTimeout(float seconds);
    void checkReConnection(float seconds);
    void onSendPendRequest(float seconds);
    void onLoginFinish(RefObject* object);
    void onConnection(RefObject* object);
    void onConnectionLost(RefObject* object);
    void onLoginFailed(RefObject* result);
    void onReLogin(RefObject* object);
    void funRetry();
    void funQuitGame();

private:
    using Commands = std::vector<CCSafeObject<CommandBase>>;

    NetController();
    void useSavedServer();
    void waitForReply(CommandBase* command);
    bool holdsConnection(CommandBase* command);
    static void failAll(Commands& commands);
    void logIn();

    int m_connectAttempts = 0; // on the loading scene since the last connection; they choose port and host
    Commands m_inFlight;       // oldest first, as the next
    Commands m_pending;
    bool m_processing = false;
    std::string m_ip;
    int m_port = 0;
    std::string m_zone;
    int m_serverId = 1;
    bool m_isChangingServer = false;
    bool m_isLogout = false;
    bool m_firstReconnect = true;
    bool m_recoveryStarted = false;
    int m_reconnectTries = 0;
};

#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** The links that bring players into the game. What an opened one holds is anybody's text. */
class BranchController : public RefObject
{
public:
    /** Its value is the inviter's code, "|", and his `getDeviceMark`. */
    static constexpr const char* inviteForGift = "InviteForGift";
    /** Its value is the inviter's name, his alliance's and its id, with "_" between them. */
    static constexpr const char* inviteToAlliance = "send";

    static BranchController* getInstance();
    /** Tells this device from others; a link must not give its uid away. */
    static std::string getDeviceMark();

    void addToBranchData(const std::string& key, const std::string& value);
    void addToBranchData(ValueDict* data);
    /** Does what the stored value of the key asks for. The value stays for the next time. */
    void excute(const std::string& key);

    /** The shell makes a link of it and answers with the notice "branch". */
    void sendToBranch(const std::string& key, const std::string& value) { doSendToBranchAndroid(key, value); }
    void redeemCredit(int amount) { redeemCreditAndriod(amount); }
    int getCredit() { return getCreditAndroid(); }
    static std::string getBranchValue(const std::string& key);

    std::map<std::string, std::string> branchData;

private:
    static void doSendToBranchAndroid(const std::string& key, const std::string& value);
    static void redeemCreditAndriod(int amount);
    static int getCreditAndroid();
};

#pragma once

#include "engine/base/RefObject.h"
#include "model/Property.h"

#include <string>

class ValueDict;

/** A row of the list of members: a member, an applicant, or the heading of a rank. */
class AllianceInfoMember : public RefObject
{
public:
    static AllianceInfoMember* create();
    /** A portrait's frame, which may be that of a player who has chosen none. */
    static std::string getPortrait(const std::string& pic);
    /** A member or another player, as a list of the server describes him; the applicants' keys differ. */
    void parse(const ValueDict* data);
    /** Nobody, without a rank. What only a heading or an applicant has stays, and so does the power. */
    void reset();

    PROPERTY(int, Rank);
    PROPERTY(std::string, Name);
    PROPERTY(std::string, Uid);
    PROPERTY(std::string, Pic);
    PROPERTY(int, PicVer);
    PROPERTY(int, Kills);
    PROPERTY(float, OffLineTime);
    PROPERTY(int, PointId); // the tile of his city
    PROPERTY(std::string, Head);
    PROPERTY(std::string, AllianceId);
    PROPERTY(int, Points);
    PROPERTY(long long, Power);
    PROPERTY(bool, Online);
    PROPERTY(int, MainCityLv);
    PROPERTY(std::string, Lang);
    PROPERTY(std::string, Abbr);

    // An applicant
    PROPERTY(bool, IsManager); // a manager has yet to decide on him
    PROPERTY(std::string, ApplyMessage);

    // A heading
    PROPERTY(bool, IsTitle);
    PROPERTY(std::string, AllianceTitle);
    PROPERTY(bool, Open);
    PROPERTY(int, AppNum); // the rows below it
};

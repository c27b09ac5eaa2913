package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;

/** What the log-in data add to an effect, counted as the game counts it. */
public final class Effects extends Feature
{
    private static final int GATHERING_SPEED = 65;

    @Override
    protected void register()
    {
        onEffect(number -> player().doc("effect").real(String.valueOf(number)));
        onEffect(this::ofStates);
        onEffect(this::ofVip);
        onEffect(number -> number == GATHERING_SPEED ? 0 : ofTerritory(number)); // that one only fields there have
        onEffect(this::ofOffice);
    }

    private double ofStates(int number)
    {
        return player().list("status").stream()
            .filter(status -> status.integer("effNum") == number)
            .filter(status -> player().doc("effectState").number(status.text("stateId")) > now())
            .mapToDouble(status -> status.real("effVal"))
            .sum();
    }

    /** Also without VIP time; who has fewer points than the first level asks for has what that gives. */
    private double ofVip(int number)
    {
        Doc reached = rows("vip").get(0);
        for (Doc level : rows("vip"))
        {
            if (level.number("point") <= player().doc("vip").number("score"))
            {
                reached = level;
            }
        }
        return reached.groups("effect").stream().filter(pair -> pair[0] == number).mapToLong(pair -> pair[1]).sum();
    }

    private double ofOffice(int number)
    {
        String held = user().text("officer");
        return rows("office").stream()
            .filter(office -> office.text("id").equals(held))
            .mapToDouble(office -> {
                int place = List.of(office.text("para1").split(";")).indexOf(String.valueOf(number));
                return place < 0 ? 0 : Double.parseDouble(office.text("para2").split(";")[place]);
            })
            .sum();
    }

    double ofTerritory(int number)
    {
        return rows("territory_effect").stream()
            .filter(row -> List.of(row.text("k1").split(";")).contains(String.valueOf(number)))
            .mapToDouble(row -> row.real("k2") * player().number("territory_positive_effect"))
            .sum();
    }
}

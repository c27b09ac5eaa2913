package server.handlers;

import java.util.List;
import java.util.function.Predicate;
import server.Doc;
import server.Feature;

/** Where the player's alliance is, as far as it stands among the landmarks of "data/world.json". */
public final class Minimap extends Feature
{
    @Override
    protected void register()
    {
        on("world.al.leader.pt", params -> alliancePlaces());
    }

    private Doc alliancePlaces()
    {
        String alliance = user().text("allianceId");
        require(!alliance.isEmpty());
        String leader = player().doc("alliance").text("learderUid");
        List<Doc> leaders = places(thing -> thing.text("uid").equals(leader));
        return Doc.of("pointId", leaders.isEmpty() ? 0 : leaders.get(0).integer("pointId"))
            .set("memberPointId", places(thing -> thing.text("ai").equals(alliance)))
            .set("territoryPointId", places(thing -> thing.text("taid").equals(alliance)));
    }

    private List<Doc> places(Predicate<Doc> isMeant)
    {
        return data("world").list("landmarks").stream()
            .filter(isMeant)
            .map(thing -> Doc.of("pointId", WorldMap.indexOf(thing.integer("x"), thing.integer("y"))))
            .toList();
    }
}

package server.handlers;

import java.util.HashSet;
import java.util.Map;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Goods;

/** The harvest feast and the great hunt: while one lasts, the first such deed of each day wins what the event promises. */
public final class Festivals extends Feature
{
    /** By the deeds that they ask for. */
    private static final Map<String, String> EVENTS = Map.of(ScoreEvent.LOAD, "57001", ScoreEvent.MONSTER, "57002");
    private static final String CONTENTS = "mailFestival";

    private final Set<String> won = new HashSet<>(); // today

    @Override
    protected void register()
    {
        onNewDay(won::clear);
    }

    void celebrate(String deed)
    {
        Doc event = player().find("activity", "id", EVENTS.getOrDefault(deed, ""));
        if (event != null && now() >= event.number("startTime") && now() < event.number("endTime") && won.add(event.text("id")))
        {
            feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", row(event.text("id")).text("name"),
                                                "contents", CONTENTS, "rewardId",
                                                Goods.promisedIn(event.list("reward")).text()));
        }
    }
}

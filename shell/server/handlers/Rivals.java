package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;

/**
 * Somebody sets out for what the player's troops are on their way to. He would be there a little earlier, but not if the
 * player hastens them with a single item.
 */
public final class Rivals extends Feature
{
    private static final Duration PAUSE = Duration.ofMinutes(10);
    private static final long LEAD = 15_000; // half of what the least item saves
    private static final long SHORTEST_WAY = 15_000;

    private int races;

    @Override
    protected void register()
    {
        happens("rival", params -> race());
        feature(Stories.class).pastime("rival", PAUSE);
    }

    private void race()
    {
        Doc march = found(feature(Marches.class).foragers().stream()
                              .filter(own -> own.number("et") - LEAD - SHORTEST_WAY >= now())
                              .filter(own -> feature(Foragers.class).isWorthRace(
                                          feature(WorldMap.class).tile(own.integer("dp"))))
                              .findFirst().orElse(null));
        List<Doc> lords = feature(OthersMarches.class).enemies();
        require(!lords.isEmpty());
        feature(Foragers.class).send(lords.get(races++ % lords.size()), feature(WorldMap.class).tile(march.integer("dp")),
                                     Duration.ofMillis(march.number("et") - LEAD - now()));
    }
}

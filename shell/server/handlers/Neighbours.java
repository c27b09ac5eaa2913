package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;

/** The cities round the player's send each other carts, so that there is something to see on the map. */
public final class Neighbours extends Feature
{
    private static final int TRADE = 3; // as a march
    private static final int REACH = 15; // tiles
    private static final Duration PAUSE = Duration.ofMinutes(3);
    private static final Duration WAY = Duration.ofMinutes(2);

    private int sent;

    @Override
    protected void register()
    {
        happens("cart", params -> send());
        feature(Stories.class).pastime("cart", PAUSE);
    }

    private void send()
    {
        List<Doc> cities = feature(WorldMap.class).near(WorldMap.CITY, REACH);
        require(cities.size() > 1);
        OthersMarches marches = feature(OthersMarches.class);
        Doc from = cities.get(sent++ % cities.size());
        marches.send(TRADE, from, cities.get(sent % cities.size()), WAY, new Doc(), marches::sendHome);
    }
}

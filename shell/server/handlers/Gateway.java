package server.handlers;

import java.nio.charset.StandardCharsets;
import java.security.MessageDigest;
import java.security.NoSuchAlgorithmException;
import java.util.HexFormat;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Json;

/** The gateway's picture of what a player shares. Its other commands have the fixed answer in "www". */
public final class Gateway extends Feature
{
    private static final String SHARE_IMAGE = "user/CreateShareImage";

    @Override
    protected void register()
    {
        onWeb("/gameservice/www/gateway/json.php", this::makePicture);
    }

    private Doc makePicture(WebRequest request)
    {
        String body = new String(request.body(), StandardCharsets.UTF_8);
        if (!body.contains(SHARE_IMAGE))
        {
            return null;
        }
        Doc call = Json.readObject(body);
        Doc params = call.list("data").get(0).list("params").get(0);
        String signed = data("gateway").text("key") + "data0commandName" + SHARE_IMAGE + "params0gameuid" +
            params.text("gameuid") + "lang" + params.text("lang") + "text" + params.text("text");
        boolean isGenuine = call.text("authkey").equals(digest(signed));
        Doc picture = Doc.of("img_url", "http://game.test/share/" + params.text("gameuid") + ".png");
        return Doc.of("response", List.of(isGenuine ? Doc.of("status", 1, "data", picture) : Doc.of("status", 0)));
    }

    private static String digest(String text)
    {
        try
        {
            byte[] sum = MessageDigest.getInstance("MD5").digest(text.getBytes(StandardCharsets.UTF_8));
            return HexFormat.of().withUpperCase().formatHex(sum);
        }
        catch (NoSuchAlgorithmException impossible)
        {
            throw new IllegalStateException(impossible);
        }
    }
}

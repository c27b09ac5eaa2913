package org.glintbox.lib;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import javax.xml.parsers.DocumentBuilder;
import javax.xml.parsers.DocumentBuilderFactory;
import javax.xml.parsers.ParserConfigurationException;
import javax.xml.transform.TransformerException;
import javax.xml.transform.TransformerFactory;
import javax.xml.transform.dom.DOMSource;
import javax.xml.transform.stream.StreamResult;
import org.w3c.dom.Document;
import org.w3c.dom.Element;
import org.w3c.dom.NodeList;
import org.xml.sax.SAXException;

/**
 * The packaged game configuration, with the addresses of the local servers in it. The host exists nowhere: the
 * core's HTTP client reaches it, as every other host by name, through the local web server, which is its proxy.
 */
public final class GameConfig
{
    private static final String NAME = "local/game_config.xml";
    private static final String HOST = "game.test";

    private GameConfig()
    {
    }

    public static void write(int gamePort, int webPort) throws IOException
    {
        setEnvironment("http_proxy", "http://127.0.0.1:" + webPort);
        // Encrypted requests fail there, so that nothing leaves this machine.
        setEnvironment("https_proxy", "http://127.0.0.1:" + webPort);
        setEnvironment("no_proxy", "127.0.0.1,localhost");
        Path packaged = GlintboxHelper.getResourcesFolder().resolve(NAME);
        Path generated = GlintboxHelper.getGeneratedFolder().resolve(NAME);
        Files.createDirectories(generated.getParent());
        try
        {
            DocumentBuilder builder = DocumentBuilderFactory.newInstance().newDocumentBuilder();
            Document document = Files.exists(packaged) ? builder.parse(packaged.toFile()) : empty(builder);
            setAddress(document, "server_list_addr", "port", webPort);
            setAddress(document, "get_file_addr", "port", webPort);
            setAddress(document, "translate_addr", "port", webPort);
            setAddress(document, "gateway_addr", "port", webPort);
            setAddress(document, "server_addr", "port", gamePort);
            setAddress(document, "server_addr", "backup_port", gamePort);
            TransformerFactory.newInstance().newTransformer().transform(new DOMSource(document),
                                                                        new StreamResult(generated.toFile()));
        }
        catch (ParserConfigurationException | SAXException | TransformerException error)
        {
            throw new IOException(packaged + ": " + error.getMessage(), error);
        }
    }

    private static Document empty(DocumentBuilder builder)
    {
        Document document = builder.newDocument();
        Element group = document.createElement("Group");
        group.setAttribute("id", "config");
        document.appendChild(document.createElement("database")).appendChild(group);
        return document;
    }

    private static void setAddress(Document document, String id, String portName, int port)
    {
        Element item = find(document, id);
        if (item == null)
        {
            item = document.createElement("item");
            item.setAttribute("id", id);
            document.getElementsByTagName("Group").item(0).appendChild(item);
        }
        item.setAttribute("ip", HOST);
        item.setAttribute(portName, String.valueOf(port));
    }

    private static Element find(Document document, String id)
    {
        NodeList elements = document.getElementsByTagName("*");
        for (int i = 0; i < elements.getLength(); ++i)
        {
            if (elements.item(i) instanceof Element element && element.getAttribute("id").equals(id))
            {
                return element;
            }
        }
        return null;
    }

    /** For the core's libraries, which do not see Java's properties. */
    private static native void setEnvironment(String name, String value);
}

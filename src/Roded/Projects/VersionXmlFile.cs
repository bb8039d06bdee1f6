/*
 * Reads a module's XML file and gives access to three attributes of its module element. Load must
 * have found that element before a property is used, because getters and setters go through Find,
 * which throws on a null node. Setters change the document in memory.
 */
using System;
using System.IO;
using System.Xml;

namespace Roded.Projects;

/// <summary>The file in which a module says its name and versions.</summary>
public sealed class VersionXmlFile
{
    private static class Attributes
    {
        public const string Name = "name";
        public const string SDKVersion = "sdk_version";
        public const string Version = "version";
    }

    private static class Elements
    {
        public const string Module = "module";
        public const string Dependencies = "dependencies";
        public const string Defines = "defines";
        public const string ScriptingDefine = "scriptingDefine";
        public const string Notes = "notes";
    }

    private XmlDocument _document = new();
    private XmlNode _moduleNode;

    /// <summary>Null where the file says nothing. Setting changes only what is there.</summary>
    public string Name
    {
        get => GetAttributeValue(_moduleNode, Attributes.Name);
        set => SetAttributeValue(_moduleNode, Attributes.Name, value);
    }

    public string SdkVersion
    {
        get => GetAttributeValue(_moduleNode, Attributes.SDKVersion);
        set => SetAttributeValue(_moduleNode, Attributes.SDKVersion, value);
    }

    public string Version
    {
        get => GetAttributeValue(_moduleNode, Attributes.Version);
        set => SetAttributeValue(_moduleNode, Attributes.Version, value);
    }

    public void Load(string filePath)
    {
        if (!File.Exists(filePath))
        {
            throw new FileNotFoundException(null, filePath);
        }
        _document = new XmlDocument();
        _document.Load(filePath);
        // The path is relative to the document, so only a root element called module matches. With
        // another root the node is null and the properties throw.
        _moduleNode = _document.SelectSingleNode(Elements.Module);
    }

    public static string GetAttributeValue(XmlNode node, string name) => Find(node, name)?.Value;

    public static void SetAttributeValue(XmlNode node, string name, string value)
    {
        if (Find(node, name) is { } attribute)
        {
            attribute.Value = value;
        }
    }

    private static XmlAttribute Find(XmlNode node, string name)
    {
        ArgumentNullException.ThrowIfNull(node);
        ArgumentException.ThrowIfNullOrEmpty(name);
        // Attributes is null for a node that isn't an element, and the indexer gives null for an
        // absent name. Either way the getter returns null and the setter changes nothing.
        return node.Attributes?[name];
    }
}

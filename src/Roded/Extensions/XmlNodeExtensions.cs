using System;
using System.Security;
using System.Xml;

namespace Roded.Extensions;

/// <summary>Makes light trees of parsed documents.</summary>
public static class XmlNodeExtensions
{
    /// <summary>Tag, attributes, child elements and the last text; comments and the like stay behind.</summary>
    public static SecurityElement ToSecurityElement(this XmlNode self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var element = new SecurityElement(self.Name);
        foreach (XmlAttribute attribute in self.Attributes ?? (System.Collections.IEnumerable)Array.Empty<XmlAttribute>())
        {
            element.AddAttribute(attribute.Name, attribute.Value);
        }
        foreach (XmlNode child in self.ChildNodes)
        {
            if (child.NodeType == XmlNodeType.Element)
            {
                element.AddChild(child.ToSecurityElement());
            }
            else if (child.NodeType == XmlNodeType.Text)
            {
                element.Text = child.Value;
            }
        }
        return element;
    }
}

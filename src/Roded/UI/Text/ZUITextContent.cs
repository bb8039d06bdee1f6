/*
 * Turns a string into a column of pooled texts and pictures under this object. SetContent gives
 * back the children lent for the previous content, adds one child per line, and asks for a layout
 * rebuild. Each line is matched against the image tag: a match takes a child from the image pool,
 * anything else one from the text pool. When the layout is done, the canvas events component
 * reports it and LayoutCompleted passes it on.
 */
using System;
using System.IO;
using System.Text.RegularExpressions;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Extensions;
using Roded.Patterns.Pooling;
using Roded.UI.Utilities;
using Roded.UI.Utilities.Pooling;

namespace Roded.UI;

/// <summary>Shows a text line by line below each other. A line with an image tag is that picture.</summary>
public sealed partial class ZUITextContent : SceneComponent
{
    [Authored]
    private TextAlignment _textAlignment = TextAlignment.Middle;

    [Authored]
    private FontSettings _fontData = new();

    [Authored]
    private ZUIImagePool _imagePool;

    [Authored]
    private ZUITextPool _textPool;

    private CanvasElementEvents _canvasElementEvents;

    public event Action LayoutCompleted;

    public string Value { set => SetContent(value); }

    public void SetContent(string content)
    {
        // Returning the old children first lets the pools lend them again for the new lines.
        // Inactive ones are included, so hidden lines go back too.
        foreach (var lent in GetComponentsInChildren<SceneObjectPoolTag>(true))
        {
            // What waits in a pool that stands below this is back already.
            if (lent.Transform.Parent == Transform)
            {
                lent.Release();
            }
        }
        // Null or empty content only clears. An empty line inside the content still becomes a
        // text: "a\n\nb" gives three children.
        if (!string.IsNullOrEmpty(content))
        {
            foreach (var line in content.Split('\n'))
            {
                AddLine(line);
            }
        }
        // Before OnCreated there is no events component yet, and the rebuild is skipped.
        IfAlive(_canvasElementEvents)?.ForceRebuild();
    }

    /// <summary>
    /// Hands the pool a copy with this component's alignment, whatever alignment the caller's
    /// settings have. The authored font data does not change.
    /// </summary>
    public void SetFontData(FontSettings fontData)
    {
        if (Alive(_textPool))
        {
            _textPool.FontData = fontData with { Alignment = _textAlignment };
        }
    }

    public void ResetFontAlignment() => _fontData.Alignment = _textAlignment;

    protected override void OnCreated()
    {
        _canvasElementEvents = SceneObject.GetOrAddComponent<CanvasElementEvents>();
        SetFontData(_fontData);
    }

    /// <summary>
    /// Relies on OnCreated having set the events component. OnDisabled takes the handler off again,
    /// so switching on and off does not add it twice.
    /// </summary>
    protected override void OnEnabled() => _canvasElementEvents.LayoutCompleted += OnLayoutCompleted;

    protected override void OnDisabled() => _canvasElementEvents.LayoutCompleted -= OnLayoutCompleted;

    private void OnLayoutCompleted() => Guard.Raise(LayoutCompleted);

    private void AddLine(string line)
    {
        // The tag may stand anywhere in the line. The first one wins, and text around it is not
        // shown.
        if (Expressions.Img().Match(line) is { Success: true } tag)
        {
            // A picture that cannot be loaded adds nothing; the tag is not shown as text instead.
            if (LoadSprite(tag.Groups[Patterns.GroupNames.Src].Value) is { } sprite && Alive(_imagePool))
            {
                Add(_imagePool, sprite.Name).GetComponent<ZUIImage>().Sprite = sprite;
            }
        }
        else if (Alive(_textPool))
        {
            Add(_textPool, null).GetComponent<ZUIText>().Value = line;
        }
    }

    /// <summary>
    /// Passing null as the name keeps the one the pooled object already has. The child becomes a
    /// direct child of this object, which is what SetContent looks for when it gives children back.
    /// </summary>
    private SceneObject Add(SceneObjectPool pool, string name)
    {
        var child = pool.Get();
        child.Name = name ?? child.Name;
        child.Transform.SetParent(Transform, keepWorldPose: false);
        return child;
    }

    // Pictures may be named with their ending, resources are not.
    [AliveOrNull]
    private static Sprite LoadSprite(string path)
    {
        // "icons/star.png" has the name "star.png" and loads "icons/star". An empty path, or one
        // that ends in a slash, has no name and gives null.
        var name = Path.GetFileName(path);
        return string.IsNullOrEmpty(name) ? null : IfAlive(Resources.Load<Sprite>(path.Replace(name, Path.GetFileNameWithoutExtension(name), StringComparison.Ordinal)));
    }

    private static class Patterns
    {
        /// <summary>
        /// Only src is accepted, in single or double quotes: &lt;img src="icons/star.png" /&gt;
        /// matches, while a tag with a further attribute does not and is shown as text. Src serves
        /// as both the attribute and the group that AddLine reads.
        /// </summary>
        public const string Img = "<img " + GroupNames.Src + "=['\"](?<" + GroupNames.Src + ">[^'\"]*)['\"]\\s*/>";

        public static class GroupNames
        {
            public const string Src = "src";
        }
    }

    private static partial class Expressions
    {
        [GeneratedRegex(Patterns.Img, RegexOptions.IgnoreCase)]
        public static partial Regex Img();
    }
}

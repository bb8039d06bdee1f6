using System.Collections.Generic;

namespace Roded.Workshop;

/// <summary>Shows whoever writes a tab what it can be made of. Not listed: it opens by its name.</summary>
public sealed class ExampleContentTab : SerializableTab
{
    private readonly List<IContentElement> _elements = [];

    public override string ContentName => "Example Content";

    public override bool DisplayInDashboard => false;

    public override void LoadElements() => _elements.AddRange(
    [
        new InputContentElement { PlaceholderText = "This is an example of InputContentElement..." },
        new TextContentElement { Text = "This is an example of TextContentElement" },
        new ButtonContentElement { Text = "This is an example of ButtonContentElement" },
    ]);

    public override void Draw() => _elements.ForEach(static element => element.Draw());

    public override void UnloadElements() => _elements.Clear();
}

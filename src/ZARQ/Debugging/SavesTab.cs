using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.Workshop;

namespace ZARQ.Debugging;

/// <summary>Shows the saved state of each area and each pup.</summary>
public sealed class SavesTab : ContentTab
{
    public override string ContentName => "Saves";

    protected override IContentElement CreateContent() => new SavesTabLayout();

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Join() => Dashboard.AddContent(static () => new SavesTab());
}

public sealed class SavesTabLayout : ContentElement
{
    private readonly BinaryInspector _inspector = DataAsset.Create<BinaryInspector>();
    private readonly string[] _files;
    private List<string> _lines = [];
    private Vector2 _scroll;

    public SavesTabLayout()
    {
        var folder = UserFiles.PathOf("");
        _files = [.. Directory.EnumerateFiles(folder, "*.dat", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file)).Order()];
    }

    public override void Draw()
    {
        if (_files.Length == 0)
        {
            Gui.Label("Nothing is saved yet.");
        }
        Gui.BeginRow();
        foreach (var file in _files)
        {
            if (Gui.Button(Path.GetFileNameWithoutExtension(file)))
            {
                _inspector.Filename = file;
                _lines = _inspector.Read();
            }
        }
        Gui.EndRow();
        _scroll = Gui.BeginScroll(_scroll);
        foreach (var line in _lines)
        {
            Gui.Label(line, Gui.Skin.Label with { FontSize = 13 });
        }
        Gui.EndScroll();
    }
}

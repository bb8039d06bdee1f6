using System.Collections.Generic;
using ContentTool.Sounds;

namespace ContentTool;

/// <summary>
/// Makes effects, loops and tunes from content/Recipes, for content/Audio. A file X.sounds.json holds many effects; a tune
/// has a file of its own.
/// </summary>
internal sealed class SoundsCommand : RecordingCommand
{
    public override string Name => "sounds";

    public override string Summary => "makes the sounds whose recipes have changed; --all makes all, NAME those that begin so";

    public override IEnumerable<Recording> Find(string content) => new Studio(content).Find();
}

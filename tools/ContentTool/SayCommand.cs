using System.Collections.Generic;
using System.IO;
using System.Linq;
using ContentTool.Sounds;

namespace ContentTool;

/// <summary>Makes a sound of any sentence in a speaker's voice, to try the voice.</summary>
internal sealed class SayCommand : RecordingCommand
{
    public override string Name => "say";

    public override string Summary => "SPEAKER TEXT speaks into artifacts/Say; ALL instead of a speaker lets everybody speak";

    public override int Run(string content, string[] words, TextWriter output)
    {
        if (words.Length < 2)
        {
            return ShowUse(output);
        }
        _line = string.Join(' ', words.Skip(1));
        _who = words[0];
        return base.Run(content, ["--all"], output);
    }

    private string _who = "";
    private string _line = "";

    public override IEnumerable<Recording> Find(string content)
    {
        var (cast, synthesizer) = (Recipes.Open(content, VoicesCommand.Speakers), VoicesCommand.SynthesizerOf(content));
        var text = VoicesCommand.Respell(cast, _line, "");
        return from name in _who == "ALL" ? VoicesCommand.NamesOf(cast) : [_who]
               let speaker = Recipes.Read<Speaker>(VoicesCommand.SpeakerOf(cast, name, Name, null), VoicesCommand.Speakers, name)
               select new Recording(name, "", true, () => OggFile.Write(Path.Combine(content, "..", "artifacts", "Say", name + ".ogg"), speaker.Say(synthesizer, text, "", null), isStereo: false, 2, ""));
    }
}

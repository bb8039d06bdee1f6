using System.IO;
using System.Linq;
using System.Text.RegularExpressions;

namespace Play;

public class SnailTests
{
    [Fact]
    public void A_snail_hides_when_it_is_touched_and_comes_out_again()
    {
        using var game = Player.Start("--scene", "Town");
        game.Run(4);
        game.Tap("GardenSnail");
        Assert.Equal("Hides", game.StateOf("GardenSnail"));
        game.WaitForState("GardenSnail", "Looks");
        game.Quit();
    }

    /// <summary>Whoever follows the README word for word gets this very snail.</summary>
    [Fact]
    public void The_readme_shows_how_it_is_made()
    {
        var project = Path.GetDirectoryName(ProjectContent.Folder)!;
        var blocks = Regex.Matches(File.ReadAllText(Path.Combine(project, "README.md")), @"(?m)^\*\*.+?\*\*.*?`(?<file>[\w/]+\.[\w.]*(json|cs))`.*\n\n```\w+\n(?<text>[\s\S]*?)```");
        Assert.Equal(7, blocks.Count);
        foreach (Match block in blocks)
        {
            var (file, told) = (block.Groups["file"].Value, Plain(block.Groups["text"].Value));
            // Of files with more than the snail in them it shows a line.
            Assert.True(Plain(File.ReadAllText(Path.Combine(project, file))).Contains(told), $"{file}: {told}");
        }

        static string Plain(string text) => string.Concat(Regex.Replace(text, "(?m)^ *//.*$", "").Where(static letter => !char.IsWhiteSpace(letter))).TrimEnd(',', '}');
    }
}

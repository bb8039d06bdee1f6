/*
 * Feeds damaged content to the readers that the loaded assemblies contain and expects a complaint,
 * never an exception. Readers are found by reflection, so a new AssetReader subclass is covered
 * without touching the test, but it needs a constructor without parameters.
 */
using System;
using System.IO;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Drawing;

namespace Engine.Tests.Assets;

public sealed class BrokenFileTests : EngineTest
{
    [Fact]
    public void AreReportedWhateverIsWrongWithThem()
    {
        var readers = TypeNames.All.Where(static type => type.IsSubclassOf(typeof(AssetReader)) && !type.IsAbstract && !type.IsAssignableTo(typeof(Engine.Assets.TextReader)))
            .Select(static type => (AssetReader)Activator.CreateInstance(type)!);
        foreach (var (reader, ending) in readers.SelectMany(static reader => reader.Endings.Select(ending => (reader, ending))))
        {
            foreach (var text in new[] { "", "{ \"", "<a", "[1]", "\u0001\u0002 broken \u0003" })
            {
                if (text.Length == 0 && reader is ShaderReader)
                {
                    // A shader that says nothing keeps to the defaults.
                    continue;
                }
                Write("Broken" + ending, text);
                // Cleared after writing, so the count belongs to this ending and this text alone.
                Complaints.Clear();

                // Catches whatever is thrown so that the assertion can name the ending and the
                // text that caused it.
                var thrown = Record.Exception(() => { Resources.Load("Broken", reader.Makes[0]); });

                Assert.True(thrown is null && Complaints.Count > 0, $"{ending} with \"{text}\": {thrown}");
                // Assets are found without their ending, so a leftover file could answer for the
                // next reader.
                File.Delete(Path.Combine(ContentRoot, "Broken" + ending));
            }
        }
    }

    [Fact]
    public void DoNotKeepAnyoneWaiting()
    {
        Write("Picture.svg", "<svg");
        Write("Paint.material.json", "[1]");
        var picture = Loading.LoadAsync<Texture>("Picture");
        var paint = Loading.LoadAsync<Material>("Paint");

        Frames(3);

        Assert.Equal(AssetStatus.Failed, picture.Status);
        // The material is there, with its defaults.
        Assert.Equal(AssetStatus.Succeeded, paint.Status);
        Assert.Equal(2, Complaints.Count);
    }
}

using System.IO;
using System.Linq;
using Engine.Device;
using Engine.Objects;
using Roded.Saving;

namespace Roded.Tests.Saving;

/// <summary>The game starts with the newest saves that are complete, whatever has happened to the disk.</summary>
public sealed class SaveManagerTests : RodedTest
{
    private const string Main = "SaveManager/appSaveFile.ssf";
    private const string Backup = "SaveManager/appSaveFile.ssfbackup";

    private static SaveManager Open()
    {
        var saves = SaveManager.Instance;
        saves.AddEncryptedKey("Treats");
        return saves;
    }

    // As after a start of the game.
    private static SaveManager Restart()
    {
        Life.DestroyNow(SaveManager.Instance.SceneObject);
        return Open();
    }

    private static void Keep(int treats)
    {
        Open().Save("Treats", treats, true);
        SaveManager.Instance.Save();
    }

    [Fact]
    public void Values_of_all_kinds_come_back()
    {
        var saves = Open();
        saves.Save("Treats", 0.1f, true);
        saves.Save("Name", "Dörvo", true);
        saves.Save("IsGood", true);
        saves.Save();
        saves = Restart();
        Assert.Equal((0.1f, "Dörvo", true, 7), (saves.Load("Treats", 0f), saves.Load("Name", ""), saves.Load("IsGood", false), saves.Load("Unknown", 7)));
        saves.Overrides["Treats"] = 3.5;
        Assert.Equal(4, saves.Load("Treats", 0));
        saves.Overrides["Treats"] = "many";
        Assert.Equal(0, saves.Load("Treats", 9));
    }

    [Fact]
    public void A_value_that_was_plain_moves_into_the_file()
    {
        SaveManager.Instance.Save("Treats", 5, true);
        var saves = Open();
        Assert.Equal((5, false, true), (saves.Load("Treats", 0), Preferences.Has("Treats"), saves.ContainsEncryptedKey("Treats")));
    }

    [Fact]
    public void A_signed_value_stays_whoever_uses_or_fakes_its_key_first()
    {
        Keep(57);
        Life.DestroyNow(SaveManager.Instance.SceneObject);
        Preferences.SetInt("Treats", 9999);
        SaveManager.Instance.Save("Treats", SaveManager.Instance.Load("Treats", 0) + 1, true);
        Assert.Equal(58, Open().Load("Treats", 0));
        SaveManager.Instance.Save();
        Assert.Equal(58, Restart().Load("Treats", 0));
        Assert.False(Preferences.Has("Treats"));
    }

    [Fact]
    public void A_write_that_is_stopped_anywhere_leaves_the_old_or_the_new_state()
    {
        Keep(1);
        for (var allowed = 0; ; allowed++)
        {
            var left = allowed;
            UserFiles.BeforeStep = _ =>
            {
                if (left-- <= 0)
                {
                    throw new IOException("The power went out.");
                }
            };
            Keep(2);
            UserFiles.BeforeStep = null;
            var treats = Restart().Load("Treats", 0);
            Assert.InRange(treats, 1, 2);
            if (left > 0)
            {
                Assert.Equal(2, treats);
                break;
            }
            Keep(1);
        }
    }

    [Theory]
    [InlineData("cut", 5)]
    [InlineData("changed", 5)]
    [InlineData("gone", 5)]
    [InlineData("both changed", 0)]
    public void A_damaged_file_gives_way_to_its_backup(string damage, int treats)
    {
        Keep(5);
        var path = UserFiles.PathOf(Main);
        var bytes = File.ReadAllBytes(path);
        var changed = bytes.Select(static b => b == (byte)'5' ? (byte)'9' : b).ToArray();
        switch (damage)
        {
            case "cut":
                File.WriteAllBytes(path, bytes[..(bytes.Length / 2)]);
                break;
            case "gone":
                File.Delete(path);
                break;
            default:
                File.WriteAllBytes(path, changed);
                break;
        }
        if (damage == "both changed")
        {
            File.WriteAllBytes(UserFiles.PathOf(Backup), changed);
        }
        var saves = Restart();
        Assert.Equal(treats, saves.Load("Treats", 0));
        Assert.Contains(Complaints, line => line.Contains(damage == "both changed" ? "goes on without them" : "its backup takes its place"));

        // And it goes on from there.
        saves.Save("Treats", 6, true);
        saves.Save();
        Assert.Equal(6, Restart().Load("Treats", 0));
    }

    [Fact]
    public void What_other_threads_save_comes_one_by_one_and_never_too_late()
    {
        var saves = Open();
        saves.SaveThreadSafe("Treats", 1);
        saves.SaveThreadSafe("Treats", 2);
        Frames(1);
        Assert.Equal(1, saves.Load("Treats", 0));
        saves.Save();
        Assert.Equal(2, Restart().Load("Treats", 0));
    }
}

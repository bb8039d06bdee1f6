/*
 * These tests drive SandboxSaveService through its whole cycle: Open makes, registers and
 * initializes a service, entries go in under an instance ID and a Location, and Dispose or
 * WriteToDisk brings them to a file per place, such as SpireholdSave.dat. A second Open then plays
 * the part of the next visit and shows what came back. Between the two, the tests cut, swap, edit
 * or lock the files through UserFiles, or set back the reset times in SaveManager. Files,
 * preferences, the clock and the Locator are shared by the services of one test, so the order of
 * Dispose, damage and Open matters.
 */
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text;
using Engine;
using Engine.Device;
using Engine.Objects;
using Roded.Ntp;
using Roded.Saving;
using ZARQ.Services;
using ZARQ.Tests.Ftux;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Tests.Worlds;

public sealed class SandboxSaveServiceTests : GameTest
{
    [Fact]
    public void What_was_done_in_a_place_is_known_again()
    {
        var before = Open();
        // The entry holds one value of each kind that has to come back with its own type: the
        // casts further down unbox, so an int that returned as a long would throw. The umlaut
        // checks that text outside ASCII survives as well.
        before.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Fixed"] = true, ["Hits"] = 3, ["Angle"] = 1.5f, ["Name"] = "Bänk", ["Where"] = Location.Beach, ["Letter"] = 'x', ["Place"] = new List<float> { 1, 2.5f, -3 }, ["Turn"] = new List<float> { 90 } });
        before.AddSaveData("kite", Location.Beach, new Hashtable { ["Fixed"] = true });
        Preferences.SetInt("Treats", 3);
        before.Dispose();
        // What was won there is kept with it.
        Preferences.Reset();
        // The test doesn't save the preferences itself, so the 3 must have been kept by what
        // Dispose did before the reset.
        Assert.Equal(3, Preferences.GetInt("Treats"));

        var after = Open();
        var bench = after.GetSaveData("bench", Location.Spirehold);
        Assert.Equal((true, 3, 1.5f, "Bänk", Location.Beach, 'x'), ((bool)bench["Fixed"], (int)bench["Hits"], (float)bench["Angle"], (string)bench["Name"], (Location)bench["Where"], (char)bench["Letter"]));
        Assert.Equal([1, 2.5f, -3], (List<float>)bench["Place"]);
        Assert.Equal([90], (List<float>)bench["Turn"]);
        Assert.Null(after.GetSaveData("bench", Location.Beach));
        // The kite is the sole entry of the Beach. Once it is reset, the place has nothing left to
        // keep, and Dispose must leave no BeachSave.dat behind.
        after.ResetInstanceID("kite", Location.Beach);
        after.Dispose();
        Assert.False(UserFiles.Exists("BeachSave.dat"));
        Assert.Null(Open().GetSaveData("kite", Location.Beach));
    }

    [Fact]
    public void What_was_kept_in_another_place_moves_to_its_own_once()
    {
        var saves = Open();
        saves.AddSaveData("bone", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        saves.Move("bone", Location.Spirehold, Location.Beach);
        // The second move finds a bone already at the Beach. The one there wins, so Hits stays 1,
        // and the 2 is dropped from Spirehold all the same instead of waiting for another try.
        saves.AddSaveData("bone", Location.Spirehold, new Hashtable { ["Hits"] = 2 });
        saves.Move("bone", Location.Spirehold, Location.Beach);
        Assert.Equal(1, saves.GetSaveData("bone", Location.Beach)["Hits"]);
        Assert.Null(saves.GetSaveData("bone", Location.Spirehold));
        saves.Dispose();
    }

    [Fact]
    public void A_damaged_file_costs_the_newest_changes_of_its_place_alone()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        saves.AddSaveData("kite", Location.Beach, new Hashtable { ["Hits"] = 1 });
        // Two writes are needed here: this one keeps Hits = 1, and Dispose below writes Hits = 2
        // over it. The older state is what a damaged file falls back to.
        saves.WriteToDisk();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 2 });
        saves.Dispose();
        foreach (var cut in (int[])[0, 10, 200])
        {
            // Each pass works on the file as the pass before left it, so the uncut one (0) has to
            // come first and still read 2. Cut to at most 10 or 200 bytes, the file gives way to
            // the earlier state with 1, while the Beach keeps its kite throughout.
            Damage("SpireholdSave.dat", cut);
            var after = Open();
            Assert.Equal(cut == 0 ? 2 : 1, after.GetSaveData("bench", Location.Spirehold)["Hits"]);
            Assert.Equal(1, after.GetSaveData("kite", Location.Beach)["Hits"]);
        }
        Assert.Contains(Complaints, static text => text.Contains("SpireholdSave.dat is damaged"));
    }

    [Fact]
    public void The_file_of_another_place_is_not_taken_for_ones_own()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        saves.Dispose();
        // The copied file is whole, so a check for damage alone would accept it. It must be
        // refused because it belongs to Spirehold, and Spirehold's own file must go on working.
        UserFiles.Write("BeachSave.dat", UserFiles.Read("SpireholdSave.dat"));
        var after = Open();
        Assert.Null(after.GetSaveData("bench", Location.Beach));
        Assert.NotNull(after.GetSaveData("bench", Location.Spirehold));
        Assert.Contains(Complaints, static text => text.Contains("BeachSave.dat"));

        // Of what was there before, only the newest changes are lost.
        after.AddSaveData("kite", Location.Beach, new Hashtable { ["Hits"] = 1 });
        // As with a damaged file, an earlier write must exist to fall back on: 1 is written here
        // and 2 by Dispose, and after the foreign file has replaced the newest one, 1 comes back.
        after.WriteToDisk();
        after.AddSaveData("kite", Location.Beach, new Hashtable { ["Hits"] = 2 });
        after.Dispose();
        UserFiles.Write("BeachSave.dat", UserFiles.Read("SpireholdSave.dat"));
        Assert.Equal(1, Open().GetSaveData("kite", Location.Beach)["Hits"]);
    }

    [Fact]
    public void What_another_version_has_written_costs_only_what_nobody_understands()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1, ["Place"] = new List<float> { 1, 2, 3 } });
        saves.AddSaveData("kite", Location.Spirehold, new Hashtable { ["Hits"] = 2 });
        // Dispose puts the file on disk, where it is then edited as Latin-1 text. That encoding
        // turns each byte into one character and back, so the parts that aren't text come through
        // unchanged.
        saves.Dispose();
        // A kind of value that came later.
        UserFiles.Write("SpireholdSave.dat", Encoding.Latin1.GetBytes(Encoding.Latin1.GetString(UserFiles.Read("SpireholdSave.dat")).Replace("Generic.List`1", "Generic.Heap`1").Replace(":Sum", ":Som")));
        var after = Open();
        var bench = after.GetSaveData("bench", Location.Spirehold);
        // The loss is limited to a single value: the key Place is absent altogether, while Hits in
        // the same entry and the kite in the same file are still read.
        Assert.Equal((1, false, 2), (bench["Hits"], bench.ContainsKey("Place"), after.GetSaveData("kite", Location.Spirehold)["Hits"]));
        Assert.Contains(Complaints, static text => text.Contains("SpireholdSave.dat") && text.Contains("\"Place\""));
    }

    [Fact]
    public void Changes_are_written_while_one_plays()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        // Ten frames of 0.1 make up the 1 that UpdateService is told, so 12 pass in all. Neither
        // WriteToDisk nor Dispose is called, so the file can come from nothing but the passing of
        // time.
        for (var i = 0; i < 12; i++)
        {
            Frames(10, 0.1f);
            saves.UpdateService(1);
        }
        Assert.True(UserFiles.Exists("SpireholdSave.dat"));
    }

    [Fact]
    public void What_a_full_disk_did_not_take_is_tried_again()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        UserFiles.BeforeStep = static _ => throw new IOException("No space left on device");
        saves.WriteToDisk();
        // Finish runs while BeforeStep still throws, so that a write under way meets the full disk
        // too. With the hook gone, the entry must still count as unwritten, or Dispose would have
        // no reason to write it.
        UserFiles.Finish();
        UserFiles.BeforeStep = null;
        saves.UpdateService(1);
        saves.Dispose();
        Assert.Equal(1, Open().GetSaveData("bench", Location.Spirehold)["Hits"]);
    }

    [Fact]
    public void A_file_that_cant_be_read_for_a_while_keeps_what_it_holds()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        saves.AddSaveData("gate", Location.Spirehold, new Hashtable { ["Hits"] = 1 });
        saves.Dispose();
        UserFiles.Finish();
        // FileShare.None keeps the service from opening the file as long as this handle lives. The
        // service opened inside therefore can't know of the bench, and writing just its gate would
        // wipe the bench out. After the handle is closed, Dispose has to join both: bench 1 from
        // the file, gate 2 from memory.
        using (File.Open(UserFiles.PathOf("SpireholdSave.dat"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            saves = Open();
            saves.AddSaveData("gate", Location.Spirehold, new Hashtable { ["Hits"] = 2 });
            saves.WriteToDisk();
        }
        saves.Dispose();
        var after = Open();
        Assert.Equal((1, 2), (after.GetSaveData("bench", Location.Spirehold)["Hits"], after.GetSaveData("gate", Location.Spirehold)["Hits"]));
    }

    /// <param name="minutesAgo">Negative after the clock has been set back.</param>
    [Theory]
    [InlineData(11)]
    [InlineData(-24 * 60)]
    public void An_area_is_as_it_was_when_its_countdown_has_run_out_and_the_others_stay(int minutesAgo)
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Fixed"] = true });
        saves.AddSaveData("kite", Location.Beach, new Hashtable { ["Fixed"] = true });
        saves.WriteToDisk();
        // Nine minutes are too few for a reset and the eleven used below are enough. A start time
        // that can't be parsed resets nothing either, but its key is removed, so it isn't met
        // again.
        SaveManager.Instance.Save("SpireholdResetStartTime", Ago(9), allowICloud: true);
        SaveManager.Instance.Save("BeachResetStartTime", "yesterday, I think", allowICloud: true);
        Assert.False(saves.TryResetWorldState(tryFullReset: false));
        Assert.False(SaveManager.Instance.ContainsKey("BeachResetStartTime"));

        List<Location> told = [];
        GameEventDispatcher.AddEventHandler<WorldResetGameEvent>(Listen);
        // With -24 * 60 the start lies a day ahead of the clock. Such a countdown counts as run
        // out, since waiting for it would hold up the reset for more than a day.
        SaveManager.Instance.Save("SpireholdResetStartTime", Ago(minutesAgo), allowICloud: true);
        Assert.True(saves.TryResetWorldState(tryFullReset: false));
        Assert.Equal([Location.Spirehold], told);
        // The reset uses up its countdown, so asking again straight away finds nothing due.
        Assert.False(saves.TryResetWorldState(tryFullReset: false));
        // The dispatcher is static and would go on calling this listener after the test.
        GameEventDispatcher.RemoveEventHandler<WorldResetGameEvent>(Listen);
        saves.Dispose();
        var after = Open();
        Assert.Null(after.GetSaveData("bench", Location.Spirehold));
        Assert.NotNull(after.GetSaveData("kite", Location.Beach));

        void Listen(WorldResetGameEvent happened) => told.Add(happened.ResetLocation);
    }

    [Fact]
    public void A_new_day_resets_everything_once()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Fixed"] = true });
        SaveManager.Instance.Save(SandboxSaveService.LAST_NIGHTLY_RESET_TIME_KEY, Ago(24 * 60), allowICloud: true);
        // A day has passed, yet without tryFullReset the nightly time isn't acted on. The full
        // reset that follows must also renew that time, or the last call would reset once more.
        Assert.False(saves.TryResetWorldState(tryFullReset: false));
        Assert.True(saves.TryResetWorldState(tryFullReset: true));
        Assert.Null(saves.GetSaveData("bench", Location.Spirehold));
        Assert.False(saves.TryResetWorldState(tryFullReset: true));
    }

    [Fact]
    public void Nothing_is_undone_beneath_a_lesson()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Fixed"] = true });
        SaveManager.Instance.Save(SandboxSaveService.LAST_NIGHTLY_RESET_TIME_KEY, Ago(24 * 60), allowICloud: true);
        using (new OngoingLesson())
        {
            Assert.False(saves.TryResetWorldState(tryFullReset: true));
            Assert.NotNull(saves.GetSaveData("bench", Location.Spirehold));
        }
        // The refusal during the lesson must not use up the nightly reset: it is still due once
        // the lesson has been disposed of.
        Assert.True(saves.TryResetWorldState(tryFullReset: true));
    }

    [Fact]
    public void A_new_day_begins_with_the_first_town_of_each_run()
    {
        var saves = Open();
        saves.AddSaveData("bench", Location.Spirehold, new Hashtable { ["Fixed"] = true });
        SaveManager.Instance.Save(SandboxSaveService.LAST_NIGHTLY_RESET_TIME_KEY, Ago(24 * 60), allowICloud: true);
        saves.Dispose();
        // Back from a minigame everything is as it was left.
        saves = Open();
        Assert.NotNull(saves.GetSaveData("bench", Location.Spirehold));
        // Ending and starting the app makes a new run. The next Open then does the nightly reset
        // by itself, with no call to TryResetWorldState, whereas the second Open of the first run
        // left the bench alone.
        App.End();
        App.Start(App.Options);
        Scenes.Active = Scenes.CreateEmpty("Next run");
        Assert.Null(Open().GetSaveData("bench", Location.Spirehold));
    }

    /// <summary>
    /// Gives a time in the form in which the tests store reset times. A negative number lies in the
    /// future: Ago(-1440) is this time tomorrow.
    /// </summary>
    private static string Ago(int minutes) => ValidatedTime.LocalTime.AddMinutes(-minutes).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Stands for entering a town. The service is put in the Locator before Initialize, so that
    /// whatever looks it up from then on gets this one. An earlier service isn't disposed of here;
    /// callers do that first when its changes must be on disk.
    /// </summary>
    private static SandboxSaveService Open()
    {
        var saves = Make<SandboxSaveService>();
        Locator.Set(saves);
        saves.Initialize();
        return saves;
    }

    /// <summary>
    /// Keeps the first bytes of the file, as many as the number says. Zero is the exception: it
    /// leaves the file whole rather than empty.
    /// </summary>
    private static void Damage(string file, int at)
    {
        var bytes = UserFiles.Read(file);
        UserFiles.Write(file, at == 0 ? bytes : bytes.Take(at).ToArray());
    }
}

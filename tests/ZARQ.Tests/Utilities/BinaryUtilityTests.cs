/*
 * Checks that saves made through BinaryUtility outlast a slow disk, a power cut and damaged
 * content. The first two tests put a hook into UserFiles.BeforeStep, which blocks or throws at a
 * file step, and read the saves back afterwards. The hook is static, so a finally block clears it
 * before the next reads and the next test. The last test patches the bytes of a written table and
 * limits what reading them may allocate.
 */
using System;
using System.Collections;
using System.Text;
using System.Threading;
using Engine.Device;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class BinaryUtilityTests : GameTest
{
    [Fact]
    public void The_game_goes_on_while_a_slow_disk_takes_one_save_after_the_other()
    {
        BinaryUtility.WriteBinary("town.dat", new Hashtable { ["hens"] = 1 });
        BinaryUtility.WriteBinary("hill.dat", new Hashtable { ["hens"] = 1 });
        // Finishes the first two saves before the hook is set, so that it holds up just the three
        // operations that follow.
        UserFiles.Finish();
        using var disk = new ManualResetEventSlim();
        // The wait ends after 20 seconds at the latest, so writing on the test's own thread would
        // slow the test down but not hang it for good.
        UserFiles.BeforeStep = _ => disk.Wait(TimeSpan.FromSeconds(20));
        try
        {
            BinaryUtility.WriteBinary("town.dat", new Hashtable { ["hens"] = 2 });
            BinaryUtility.DeleteBinary("hill.dat");
            BinaryUtility.WriteBinary("town.dat", new Hashtable { ["hens"] = 3 });
            Assert.True(UserFiles.IsWriting);
        }
        finally
        {
            disk.Set();
            UserFiles.BeforeStep = null;
        }
        // The read comes straight after the disk is let go and must still see 3, the last save
        // queued. Once that one is damaged, 2 takes its place, the save before it. The deleted
        // hill.dat has no such fallback and reads as null.
        Assert.Equal(3, BinaryUtility.ReadBinary("town.dat")["hens"]);
        UserFiles.WriteText("town.dat", "damaged");
        Assert.Equal(2, BinaryUtility.ReadBinary("town.dat")["hens"]);
        Assert.Null(BinaryUtility.ReadBinary("hill.dat"));
    }

    [Fact]
    public void A_power_cut_while_a_damaged_save_is_replaced_costs_no_more_than_the_damage()
    {
        BinaryUtility.WriteBinary("town.dat", new Hashtable { ["hens"] = 1 });
        BinaryUtility.WriteBinary("town.dat", new Hashtable { ["hens"] = 2 });
        // Cuts the repair off one step later in each round, until it gets through. A repair of
        // three steps would be cut at its first, second and third step with allowed at 0, 1 and 2;
        // with allowed at 3, left ends at 0 and the loop stops. The -1 merely lets the first round
        // in.
        for (var (allowed, left) = (0, -1); left < 0; allowed++)
        {
            UserFiles.WriteText("town.dat", "damaged");
            left = allowed;
            UserFiles.BeforeStep = _ =>
            {
                if (--left < 0)
                {
                    throw new PowerCut();
                }
            };
            try
            {
                BinaryUtility.ReadBinary("town.dat");
            }
            catch (PowerCut)
            {
                // The next start finds what is left.
            }
            finally
            {
                UserFiles.BeforeStep = null;
            }
            // The save with 2 is the damaged one, so 1 has to survive wherever the repair was cut
            // off.
            Assert.Equal(1, BinaryUtility.ReadBinary("town.dat")["hens"]);
        }
    }

    /// <summary>Somebody offers it as a save with all presents.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_few_bytes_cannot_claim_a_table_that_fills_the_memory(bool isNested)
    {
        // Each table holds the next, and a number in whose place that is meant once more.
        var table = new Hashtable { ["a"] = null, ["b"] = 100 };
        // Wraps the innermost table, whose number is 100, fourteen times; the numbers fall from 99
        // to 86 on the way out, which gives the replacements below a distinct value to look for.
        for (var i = 1; i < 15; i++)
        {
            table = new Hashtable { ["a"] = table, ["b"] = 100 - i };
        }
        // Latin1 maps each byte to the character of the same value, so the bytes can be patched as
        // text and turned back without loss.
        var text = Encoding.Latin1.GetString(TableWriter.Write(table));
        if (isNested)
        {
            for (var i = 0; i < 14; i++)
            {
                text = text.Replace($"\b\b{(char)(86 + i)}\0\0\0", $"\t{(char)(6 + (3 * i))}\0\0\0");
            }
        }
        else
        {
            // A hundred million times nothing.
            text = text.Replace("\x10\x05\0\0\0\x02\0\0\0", "\x10\x05\0\0\0\x01\xE1\xF5\x05").Replace("\b\bV\0\0\0", "\x0E\0\xE1\xF5\x05");
        }
        UserFiles.Write("gift.dat", Encoding.Latin1.GetBytes(text));
        // Counts bytes ever allocated, so a collection during the read can't hide a large table.
        // The limit of 16 << 20 is 16 MiB.
        var before = GC.GetTotalAllocatedBytes(precise: true);
        Assert.Null(BinaryUtility.ReadBinary("gift.dat"));
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - before, 0, 16 << 20);
        Assert.Contains("gift.dat is damaged", Complaints[0]);
    }

    /// <summary>
    /// A type of its own, so that the catch above lets other exceptions fail the test.
    /// </summary>
    private sealed class PowerCut : Exception;
}

using System;
using System.Collections;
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
        UserFiles.Finish();
        using var disk = new ManualResetEventSlim();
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
            Assert.Equal(1, BinaryUtility.ReadBinary("town.dat")["hens"]);
        }
    }

    private sealed class PowerCut : Exception;
}

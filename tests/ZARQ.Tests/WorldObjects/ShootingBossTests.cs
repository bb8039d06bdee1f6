/*
 * Plays one fight of three bosses through: they are set up, the first is shot down and shot once
 * more, the second is shot down, and the fight is ended. Shots at one boss change the speed of
 * another, and the score is read only after the clean-up state has been entered, so each step
 * builds on those before it.
 */
using System;
using System.Linq;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

public sealed class ShootingBossTests : WorldObjectTest
{
    [Fact]
    public void One_flinches_with_each_shot_until_it_has_had_enough_and_the_others_hurry()
    {
        var fight = Place("""
            {
              "rows": { "bosses": { "boss": ["A", "B", "C"] } },
              "components": ["WorldObjectData", { "type": "MultiShootingBossController", "SetupStateId": "Begins", "CleanUpStateId": "Ends", "EndStateAfterEachBossKOd": false, "SubShootingBosses": [{ "each bosses": "${boss}#washed" }] }],
              "states": [{ "name": "Waits" }, { "name": "Begins" }, { "name": "Ends" }],
              "children": [{
                "each bosses": {
                  "name": "$boss",
                  "components": [{ "type": "SpeedIncreasingShootingBossController", "as": "washed", "ShootableBehaviour": "${boss}#shot", "BaseMovementSpeed": 2, "HitLimit": 3 }],
                  "states": [{ "name": "Rests" }, { "name": "SetupState", "do": [{ "type": "ShootableBehavior", "as": "shot" }] }, { "name": "HitState" }, { "name": "KOState" }]
                }
              }]
            }
            """);
        var all = fight.SceneObject.GetComponentsInChildren<SpeedIncreasingShootingBossController>().ToList();
        fight.Context.SetState("Begins");
        all.ForEach(static boss => boss.SceneObject.GetComponent<WorldObject>().Context.SetState("SetupState"));
        Assert.All(all, static boss => Assert.Equal(2, MathF.Abs(boss.CurrentSpeed)));

        // With a limit of 3, shots 1 and 2 lead to HitState and shot 3 to KOState. Shot 4 must
        // change nothing: the state stays, and the health stops at 0.
        for (var hits = 1; hits <= 4; hits++)
        {
            all[0].SceneObject.GetComponent<ShootableBehavior>().OnHitByObject();
            Assert.Equal(hits < 3 ? "HitState" : "KOState", all[0].SceneObject.GetComponent<WorldObject>().Context.CurrentWorldObjectState.StateId);
        }
        Assert.Equal(0, all[0].RemainingHealth);
        Assert.Equal(2.5f, MathF.Abs(all[1].CurrentSpeed), 0.001f);
        for (var hits = 0; hits < 3; hits++)
        {
            all[1].SceneObject.GetComponent<ShootableBehavior>().OnHitByObject();
        }

        fight.Context.SetState("Ends");
        Assert.True(fight.WorldObjectData.GetCustomDataValue("percent_score", out var score));
        // Two of three bosses are down, which is 66.7 percent and is written as 67. Counting the
        // surplus shot would give 7 of 9, or 78.
        Assert.Equal("67", score);
    }
}

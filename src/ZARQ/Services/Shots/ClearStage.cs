using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Ftux;
using ZARQ.Progression;

namespace ZARQ.Shots;

/// <summary>
/// While something plays, whoever has no part in it leaves the picture: a parked helicopter hides half a joke, and takes the fingers
/// that are meant for the rest. It is back as soon as nothing plays any more.
/// </summary>
public sealed class ClearStage
{
    // In seconds: between two touches nobody comes and goes.
    private const float Lingers = 1.2f;

    // In metres: so far behind what plays it is only a part of the town.
    private const float Behind = 5;

    // Of the picture's width and height, beyond its edges: a vehicle is that large.
    private const float Edge = 0.15f;

    // In metres: where the played pup stands now nobody appears.
    private const float Room = 4;

    private readonly List<Character> _gone = [];
    private float _rests;

    /// <param name="thing">What plays; null when nothing does.</param>
    public void Update(CharacterService pups, Camera camera, Transform thing, float deltaTime)
    {
        // The tutorial and a gift have places for everybody.
        var isClear = !Alive(thing) || Lessons.IsInProgress || ItemProgressionService.PayoffInProgress();
        _rests = isClear ? _rests + deltaTime : 0;
        if (_gone.Count > 0)
        {
            var played = pups.CurrentCharacter.Transform.Position;
            BringBack(pup => pup.CurrentStateID != eCharacterStateID.INACTIVE || (_rests > Lingers && Vector3.Distance(pup.Transform.Position, played) > Room));
        }
        if (isClear)
        {
            return;
        }
        var depth = camera.WorldToViewport(thing.Position).Z + Behind;
        var all = pups.Characters;
        for (var i = 0; i < all.Count; i++)
        {
            var pup = all[i];
            if (Alive(pup) && !pup.IsOffStage && pup is { IsDeactivated: false, IsCurrentCharacter: false, Carried.IsHeld: false } && pup.CurrentStateID == eCharacterStateID.INACTIVE
                && camera.WorldToViewport(pup.Transform.Position) is { X: > -Edge and < 1 + Edge, Y: > -1 and < 1 + Edge, Z: > 0 } place && place.Z < depth)
            {
                pup.IsOffStage = true;
                _gone.Add(pup);
            }
        }
    }

    private void BringBack(Predicate<Character> which) => _gone.RemoveAll(pup =>
    {
        if (Alive(pup) && !which(pup))
        {
            return false;
        }
        IfAlive(pup)?.IsOffStage = false;
        return true;
    });
}

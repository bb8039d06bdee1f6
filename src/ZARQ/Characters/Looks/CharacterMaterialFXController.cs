/*
 * Passes a character's lifecycle calls and frame updates on to a list of authored material
 * effects, and starts those whose key matches a request. The controller keeps no playing state of
 * its own: UpdateController hands the frame time to each effect, and PlayFX only picks which ones
 * start.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

public enum eMaterialFX
{
    NONE = 0,
    FLASH_BRIGHTNESS = 1,
}

/// <summary>Plays effects on a pup's materials.</summary>
public sealed class CharacterMaterialFXController : BaseCharacterController
{
    [Authored]
    private List<KeyToFlashMaterialFX> _keyToFlashMaterialFXs = [];

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        _keyToFlashMaterialFXs.ForEach(static known => known.MaterialFX.Initialize());
    }

    public override void Dispose()
    {
        base.Dispose();
        _keyToFlashMaterialFXs.ForEach(static known => known.MaterialFX.Dispose());
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        foreach (var known in _keyToFlashMaterialFXs)
        {
            known.MaterialFX.UpdateFX(deltaTime);
        }
    }

    public void PlayFX(eMaterialFX key)
    {
        // The loop doesn't stop at the first match, so entries that share a key play together. A
        // key without an entry does nothing.
        foreach (var known in _keyToFlashMaterialFXs)
        {
            if (known.MaterialFXKey == key)
            {
                known.MaterialFX.PlayFX();
            }
        }
    }
}

[Serializable]
public sealed class KeyToFlashMaterialFX
{
    public eMaterialFX MaterialFXKey;
    public BaseMaterialFX MaterialFX;
}

using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Saving;

namespace ZARQ.Toys;

/// <summary>Counts the things that fall into it, and saves the number.</summary>
public sealed class ToyBasket : Toy
{
    private const string SaveKey = "YardApples";

    [Authored, Needed]
    private WorldText _number;

    /// <summary>Seen one after the other, until the basket is full to the eye.</summary>
    [Authored]
    private List<SceneObject> _pile = [];

    public int Count { get; private set; }

    public void Take()
    {
        Count++;
        SaveManager.Instance.Save(SaveKey, Count, true);
        Show();
        Touch();
    }

    protected override void OnCreated()
    {
        SaveManager.Instance.AddEncryptedKey(SaveKey);
        Count = SaveManager.Instance.Load(SaveKey, 0);
        Show();
    }

    private void Show()
    {
        _number.Text = Count.ToString(CultureInfo.InvariantCulture);
        // The slate has room for two large digits.
        _number.Transform.LocalScale = Vector3.One * Math.Min(1, 2.4f / _number.Text.Length);
        for (var i = 0; i < _pile.Count; i++)
        {
            _pile[i].SetActive(i < Count);
        }
    }
}

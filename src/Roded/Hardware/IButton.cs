using System;

namespace Roded.Hardware;

/// <summary>A button of the device itself.</summary>
public interface IButton
{
    event Action Pressed;
    event Action Released;

    bool IsEnabled { get; set; }

    void Press();

    void Release();
}

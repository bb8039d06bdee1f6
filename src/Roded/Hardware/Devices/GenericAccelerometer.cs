/*
 * Passes on the engine's acceleration readings and keeps no copy, so a count or an index holds
 * only while the engine's list stays the same.
 */
using System.Collections.Generic;
using Engine.Device;
using Engine.Numbers;

namespace Roded.Hardware.Devices;

public sealed class GenericAccelerometer : IAccelerometer
{
    public Vector3 Acceleration => Sensors.Acceleration;

    public int EventCount => Sensors.Accelerations.Count;

    public IReadOnlyList<AccelerationEvent> Events => Sensors.Accelerations;

    public AccelerationEvent GetEvent(int index) => Sensors.Accelerations[index];
}

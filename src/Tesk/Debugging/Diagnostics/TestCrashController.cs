using System.Collections;
using Engine.Device;
using Engine.Input;
using Engine.Objects;

namespace Tesk.Debugging.Diagnostics;

/// <summary>Shows whether errors on this device are reported: holding its object for some seconds throws an exception.</summary>
public sealed class TestCrashController : Component, IPointerDown, IPointerUp
{
    public float _RequiredPressDuration = 3;

    private Routine? _waitRoutine;

    public void OnPointerDown(PointerEvent gesture)
    {
        _waitRoutine?.Stop();
        _waitRoutine = StartRoutine(WaitAndThrow());
    }

    public void OnPointerUp(PointerEvent gesture) => _waitRoutine?.Stop();

    private IEnumerator WaitAndThrow()
    {
        yield return new WaitForSeconds(_RequiredPressDuration, unscaled: true);
        yield return WaitForEndOfFrame.Instance;
        App.Device.ShowToast("Test Crash Invoked");
        throw new InvalidOperationException("Test Exception");
    }
}

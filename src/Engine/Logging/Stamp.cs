using System.Diagnostics;
namespace Engine.Logging;
public static class Stamp
{
    static readonly System.Text.StringBuilder B = new();
    static readonly long S = Stopwatch.GetTimestamp();
    static readonly double Off = GetOff();
#pragma warning disable RS0030
    static double GetOff() { using var p = Process.GetCurrentProcess(); return (DateTime.Now - p.StartTime).TotalMilliseconds; }
    struct Ts { public long s, n; }
    [System.Runtime.InteropServices.DllImport("libc")] static extern unsafe int clock_gettime(int id, Ts* t);
    public static double Cpu() { Ts t; unsafe { clock_gettime(3, &t); } return t.s * 1e3 + t.n / 1e6; }
    static double last, lastCpu;
    public static void At(string what)
    {
        double now = Off + Stopwatch.GetElapsedTime(S).TotalMilliseconds, cpu = Cpu();
        lock (B) B.Append($"{now,7:0} +{now-last,5:0} cpu {cpu,5:0} +{cpu-lastCpu,4:0} jit {System.Runtime.JitInfo.GetCompiledMethodCount(),5} {what}\n");
        last = now; lastCpu = cpu;
    }
    public static void Dump() { lock (B) Console.WriteLine(B); }
}

// Water with mist over it, where one can't see yet what will come.
like Water

surface:
void surface(inout Surface s)
{
    likeSurface(s);
#ifdef FAKE_FOG
    vec2 drift = vec2(u_time * 0.05, u_time * 0.02);
    float wisps = soft(v_world.xz * 0.16 + drift) * 0.65 + soft(v_world.xz * 0.41 - drift * 2.0) * 0.35;
    float far = smoothstep(24.0, 100.0, distance(v_world, u_eye));
    float mist = saturate(far * (0.35 + wisps));
    s.color = mix(s.color, toEye(u_haze.rgb), mist);
    s.sheen *= 1.0 - mist;
#endif
}

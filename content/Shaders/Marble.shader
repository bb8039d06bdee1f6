// Whatever it was made of, it is stone now: light where it was light, with a vein here and there.
like Sculpt

surface:
float vein(vec3 p) { return abs(sin(p.x * 3.1 + sin(p.y * 2.3 + p.z * 1.7) * 1.9 + p.y * 1.3)); }
void surface(inout Surface s)
{
    likeSurface(s);
    float light = smoothstep(0.02, 0.85, dot(s.color, vec3(0.33, 0.5, 0.17)));
    s.color = mix(vec3(0.45, 0.45, 0.5), vec3(0.87, 0.86, 0.85), light) * mix(0.9, 1.0, smoothstep(0.0, 0.09, vein(v_local * 1.4)));
    s.sheen = 0.25;
    s.rim = 0.3;
    s.glow = vec3(0.0);
}

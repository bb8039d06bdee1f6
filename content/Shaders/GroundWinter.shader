// Ground in winter: snow lies on all that was green. Ways are swept, as well as that can be done.
like Ground

surface:
void surface(inout Surface s)
{
    float grass = texture(_Paint, v_uv0.xy).a;
    likeSurface(s);
    float green = smoothstep(0.02, 0.12, s.color.g - max(s.color.r, s.color.b));
    float soil = soft(v_world.xz * 0.7) * 0.6 + soft(v_world.xz * 2.3) * 0.4;
    float snow = max(green, smoothstep(0.62, 0.5, grass + soil * 0.16));
    s.color = mix(mix(s.color, vec3(0.92, 0.94, 0.98), 0.22), mix(vec3(0.87, 0.91, 0.98), vec3(0.96, 0.975, 1.0), soil), snow);
}

uniform float _Border;

#include Picture

#pass GetLuminance
#fragment
void main() {
    vec3 seen = texture(_MainTex, uv).rgb;
    color = vec4(seen * smoothstep(_Border - 0.05, _Border + 0.1, brightness(seen)), 1);
}

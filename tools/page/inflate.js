// Decompresses gzip files, for browsers without DecompressionStream (Safari before 16.4, Firefox before 113).
function inflate(compressed) {
    const output = new Uint8Array(new DataView(compressed.buffer, compressed.byteOffset).getUint32(compressed.length - 4, true));
    // The compressed data begins after the gzip header, which takes 10 bytes because our files have no optional fields.
    let position = 10, outputSize = 0, bitBuffer = 0, bitCount = 0;
    const readBits = count => {
        while (bitCount < count) {
            bitBuffer |= compressed[position++] << bitCount;
            bitCount += 8;
        }
        const value = bitBuffer & (1 << count) - 1;
        bitBuffer >>>= count;
        bitCount -= count;
        return value;
    };
    // Returns a Huffman table: the number of codes of each length, and the symbols in the order of their codes.
    const buildHuffmanTable = lengths => {
        const counts = new Uint16Array(16), next = new Uint16Array(16), symbols = new Uint16Array(lengths.length);
        for (const length of lengths) ++counts[length];
        counts[0] = 0;
        for (let i = 1; i < 16; ++i) next[i] = next[i - 1] + counts[i - 1];
        lengths.forEach((length, symbol) => { if (length) symbols[next[length]++] = symbol; });
        return {counts, symbols};
    };
    const readSymbol = ({counts, symbols}) => {
        for (let code = 0, first = 0, index = 0, length = 1; length < 16; ++length) {
            if (!bitCount) {
                bitBuffer = compressed[position++];
                bitCount = 8;
            }
            code |= bitBuffer & 1;
            bitBuffer >>>= 1;
            --bitCount;
            if (code - first < counts[length]) return symbols[index + code - first];
            index += counts[length];
            first = first + counts[length] << 1;
            code <<= 1;
        }
        throw new Error('the file is damaged');
    };
    // Returns the smallest length or distance of each symbol. The number of extra bits tells how many values the symbol stands for.
    const firstValues = (extraBits, first) => extraBits.map(bits => (first += 1 << bits) - (1 << bits));
    const lengthExtraBits = [0, 0, 0, 0, 0, 0, 0, 0, 1, 1, 1, 1, 2, 2, 2, 2, 3, 3, 3, 3, 4, 4, 4, 4, 5, 5, 5, 5, 0], firstLengths = firstValues(lengthExtraBits, 3);
    firstLengths[28] = 258; // the greatest length, 258, has a symbol of its own
    const distanceExtraBits = Array.from({length: 30}, (_, i) => Math.max(0, (i >> 1) - 1)), firstDistances = firstValues(distanceExtraBits, 1);
    for (let isLastBlock = 0; !isLastBlock;) {
        isLastBlock = readBits(1);
        const blockType = readBits(2);
        if (blockType === 0) {
            bitBuffer = bitCount = 0;
            const size = compressed[position] | compressed[position + 1] << 8;
            output.set(compressed.subarray(position + 4, position + 4 + size), outputSize);
            position += 4 + size;
            outputSize += size;
            continue;
        }
        let literalTable, distanceTable;
        if (blockType === 1) {
            literalTable = buildHuffmanTable(Array.from({length: 288}, (_, i) => i < 144 ? 8 : i < 256 ? 9 : i < 280 ? 7 : 8));
            distanceTable = buildHuffmanTable(Array(30).fill(5));
        } else {
            const literalCount = readBits(5) + 257, totalCodeCount = literalCount + readBits(5) + 1, codeLengths = Array(19).fill(0);
            for (let i = 0, codeCount = readBits(4) + 4; i < codeCount; ++i) codeLengths[[16, 17, 18, 0, 8, 7, 9, 6, 10, 5, 11, 4, 12, 3, 13, 2, 14, 1, 15][i]] = readBits(3);
            const codeLengthTable = buildHuffmanTable(codeLengths), allLengths = [];
            while (allLengths.length < totalCodeCount) {
                const next = readSymbol(codeLengthTable);
                if (next < 16) allLengths.push(next);
                else for (let value = next === 16 ? allLengths[allLengths.length - 1] : 0, times = next === 16 ? 3 + readBits(2) : next === 17 ? 3 + readBits(3) : 11 + readBits(7); times; --times) allLengths.push(value);
            }
            literalTable = buildHuffmanTable(allLengths.slice(0, literalCount));
            distanceTable = buildHuffmanTable(allLengths.slice(literalCount));
        }
        for (let next; (next = readSymbol(literalTable)) !== 256;) {
            if (next < 256) {
                output[outputSize++] = next;
                continue;
            }
            const end = outputSize + firstLengths[next - 257] + readBits(lengthExtraBits[next - 257]), distanceSymbol = readSymbol(distanceTable), distance = firstDistances[distanceSymbol] + readBits(distanceExtraBits[distanceSymbol]);
            for (; outputSize < end; ++outputSize) output[outputSize] = output[outputSize - distance];
        }
    }
    if (outputSize !== output.length) throw new Error('the file is damaged');
    return output;
}
